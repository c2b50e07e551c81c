import type { FullConfig, Reporter, Suite } from '@playwright/test/reporter'

/** The last lines of a run: which roads needed a second try, and how many passed. */
export default class Summary implements Reporter {
  private suite?: Suite

  onBegin(_config: FullConfig, suite: Suite) {
    this.suite = suite
  }

  onEnd() {
    const roads = this.suite?.allTests() ?? []
    const count = (outcome: string) => roads.filter((road) => road.outcome() === outcome).length
    const shaky = roads.filter((road) => road.outcome() === 'flaky')
    if (shaky.length) {
      console.log(`\nPassed only when tried again, to be mended:`)
      for (const road of shaky) console.log(`  ${road.titlePath().filter(Boolean).join(' › ')}`)
    }
    console.log(`\n${count('expected') + shaky.length} passed, ${count('unexpected')} failed${count('skipped') ? `, ${count('skipped')} skipped` : ''}`)
  }
}
