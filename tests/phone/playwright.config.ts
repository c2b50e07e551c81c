import base from '../../playwright.config'

// Separate from the other end-to-end tests, which run in a browser without a phone's bridge.
export default { ...base, testDir: '.', testIgnore: [], reporter: [['list'], ['../summary.ts']] }
