import base from '../../playwright.config'

// Apart from the other roads, which run in a browser without a phone's bridge.
export default { ...base, testDir: '.', testIgnore: [], reporter: [['list'], ['../summary.ts']] }
