import type { FullConfig, Reporter, Suite, TestCase } from '@playwright/test/reporter'

/** Prints the tests that passed only when tried again, and a line of counts, at the end of a run. */
export default class Summary implements Reporter {
  private tests: TestCase[] = []
  private broken = 0

  onBegin(_config: FullConfig, suite: Suite) {
    this.tests = suite.allTests()
  }

  /** Counts errors outside the tests, such as a test file that can't be read. */
  onError() {
    this.broken++
  }

  onEnd() {
    const ended = (outcome: ReturnType<TestCase['outcome']>) => this.tests.filter((test) => test.outcome() === outcome)
    const [passed, failed, skipped, shaky] = [ended('expected'), ended('unexpected'), ended('skipped'), ended('flaky')]
    if (shaky.length) {
      console.log(`\n— Flaky tests to fix, which passed only when tried again: ${shaky.length}`)
      for (const { title, location, results } of shaky)
        console.log(`  ${location.file}:${location.line} "${title}", ${results.length} tries`)
    }
    const counts = [`${passed.length + shaky.length} passed`, `${failed.length + this.broken} failed`]
    if (skipped.length) counts.push(`${skipped.length} skipped`)
    console.log(`\n${counts.join(', ')}`)
  }
}
