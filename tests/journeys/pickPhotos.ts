import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'

/** The photos that an aligner case needs, named as the back-end's smart sorting reads them. */
export const VIEWS = [
  ...['faceSmile', 'faceFront', 'faceLateral', 'maxilla', 'mandible'],
  ...['occlusionLeft', 'occlusionFront', 'occlusionRight', 'xrayPanoramic', 'xrayLateral'],
]

const buffer = readFileSync('public/static/logo.png')

export async function pickPhotos(page: Page, names: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('上传照片', { exact: true }).click()
  await page.getByText('相册', { exact: true }).click()
  await (await chooser).setFiles(names.map((name) => ({ name: `${name}.png`, mimeType: 'image/png', buffer })))
}
