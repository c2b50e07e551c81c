import type { FullConfig, Reporter, Suite, TestCase } from '@playwright/test/reporter'

/** Ends a run with the roads that needed a further try, and with one line of counts. */
export default class Summary implements Reporter {
  private roads: TestCase[] = []
  private broken = 0

  onBegin(_config: FullConfig, suite: Suite) {
    this.roads = suite.allTests()
  }

  /** What no road is to blame for: a file that can't be read, a server that doesn't start. */
  onError() {
    this.broken++
  }

  onEnd() {
    const ended = (outcome: ReturnType<TestCase['outcome']>) => this.roads.filter((road) => road.outcome() === outcome)
    const [passed, failed, skipped, shaky] = [ended('expected'), ended('unexpected'), ended('skipped'), ended('flaky')]
    if (shaky.length) {
      console.log(`\n— Passed only when tried again, to be mended: ${shaky.length}`)
      for (const { title, location, results } of shaky)
        console.log(`  ${location.file}:${location.line} "${title}", ${results.length} tries`)
    }
    const counts = [`${passed.length + shaky.length} passed`, `${failed.length + this.broken} failed`]
    if (skipped.length) counts.push(`${skipped.length} skipped`)
    console.log(`\n${counts.join(', ')}`)
  }
}
