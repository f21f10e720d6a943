import type { Plugin, Rolldown } from 'vite'

type Bundle = Rolldown.OutputBundle

/** What a chunk needs beside the files that the app begins with. */
function filesOf(name: string, bundle: Bundle): string[] {
  const chunk = bundle[name]
  if (chunk.type !== 'chunk' || chunk.isEntry) return []
  return [name, ...chunk.viteMetadata!.importedCss, ...chunk.imports.flatMap((other) => filesOf(other, bundle))]
}

function filesByPage(bundle: Bundle): Record<string, string[]> {
  const pages = Object.values(bundle).flatMap((chunk) => {
    const route = chunk.type === 'chunk' && /\/src\/routes\/(.+)\.vue$/.exec(chunk.facadeModuleId ?? '')?.[1]
    return route ? [[route, [...new Set(filesOf(chunk.fileName, bundle))]]] : []
  })
  return Object.fromEntries(pages)
}

/** Runs in the browser, also in those that are too old for the app. */
function askForPage(files: Record<string, string[]>): void {
  const route = location.hash.slice(2).split('?')[0]
  for (const file of files[route || 'pages/home/home'] || []) {
    const style = file.endsWith('.css')
    const link = document.createElement('link')
    // Not as a script: many browsers never ask again for one that was lost.
    Object.assign(link, { rel: 'preload', as: style ? 'style' : 'fetch', crossOrigin: '' })
    link.href = `/${file}`
    document.head.append(link)
  }
}

const USE_STYLE = "this.onload=null;this.rel='stylesheet'"

/**
 * The browser asks for a page's files as soon as it knows the address, not only once the app tells it to.
 * The app's style sheet keeps neither splash screen nor scripts waiting, so that the app can ask again for a lost one.
 */
export function earlyPageFiles(): Plugin {
  return {
    name: 'early-page-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle }) {
        const [style, address] = /<link rel="stylesheet".*(href=.*)>/.exec(html)!
        const script = `<script>(${askForPage})(${JSON.stringify(filesByPage(bundle!))})</script>`
        const link = `<link id="first-style" rel="preload" as="style" onload="${USE_STYLE}" crossorigin ${address}>`
        return html.replace(style, () => script).replace('</body>', `  ${link}\n  </body>`)
      },
    },
  }
}
