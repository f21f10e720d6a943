import { readFileSync } from 'node:fs'
import { html, raw } from 'hono/html'

type Content = ReturnType<typeof html>

/** The app's own colours and classes, and what only these pages need. */
const styles = ['src/styles/tokens.css', 'src/styles/shared.css', 'backend/page.css']
  .map((file) => readFileSync(file, 'utf8'))
  .join('\n')

/** The frame of the laboratory's own small pages. What `html` puts in is escaped. */
export const htmlPage = (title: string, content: Content | Content[]) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          ${raw(styles)}
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`
