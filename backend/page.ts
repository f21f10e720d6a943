import { html } from 'hono/html'

type Content = ReturnType<typeof html>

/** The frame of the laboratory's own small pages. What `html` puts in is escaped. */
export const htmlPage = (title: string, content: Content | Content[]) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          body {
            margin: 0 auto;
            max-width: 720px;
            padding: 16px;
            font:
              16px/1.6 system-ui,
              sans-serif;
            color: #222;
            background: #f5f6f7;
          }
          h1 {
            font-size: 20px;
          }
          h2 {
            margin: 0;
            font-size: 16px;
          }
          section {
            margin: 12px 0;
            padding: 12px 16px;
            border-radius: 12px;
            background: #fff;
          }
          form {
            display: inline;
          }
          button {
            min-height: 36px;
            margin: 8px 8px 0 0;
            padding: 0 16px;
            border: 1px solid #2f9e6e;
            border-radius: 18px;
            font: inherit;
            color: #20805a;
            background: #fff;
          }
          textarea {
            width: 100%;
            min-height: 72px;
            box-sizing: border-box;
            padding: 8px;
            font: inherit;
          }
          iframe {
            width: 100%;
            height: 90vh;
            border: 0;
          }
          .fault {
            color: #c0392b;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`
