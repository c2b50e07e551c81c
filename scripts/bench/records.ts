import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type BrowserType } from '@playwright/test'
import { App } from '../../tests/support'
import { phone, slowDown } from './start'

export interface RecordFigures {
  records: number
  /** For each record. */
  saveMs: number
  loadMs: number
  /** The longest time that the screen stood still meanwhile. */
  saveFrameMs: number
  loadFrameMs: number
}

/**
 * Saves inspection results on the phone one by one and loads them again, CPU slowed four times. The server delivers the
 * build of the roads, which has a page for this. Without a profile on the disk a browser's files are many times slower.
 */
export async function measureRecords(browserType: BrowserType, server: string): Promise<RecordFigures> {
  const profile = await mkdtemp(join(tmpdir(), 'records-'))
  const context = await browserType.launchPersistentContext(profile, { ...phone, executablePath: process.env.CHROMIUM_PATH || undefined })
  try {
    const page = await context.newPage();
    const app = new App(page, server)
    await app.login()
    await app.open('tests/pages/inspection/manyRecords')
    await slowDown(page)
    await app.tap('开始')
    const figures = app.top.getByTestId('figures')
    await figures.filter({ hasText: 'records' }).waitFor({ timeout: 600_000 })
    return JSON.parse((await figures.textContent())!)
  } finally {
    await context.close()
    await rm(profile, { recursive: true, force: true })
  }
}
