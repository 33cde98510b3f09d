import tailwind from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { type BuildOptions, defineConfig, type Plugin } from 'vite'
import { isApplyPath } from './model/careers/site-pages.ts'

const service = `http://localhost:${process.env.PORT ?? 8080}`
/** the pictures of careers sites among them */
const FROM_SERVICE = [
  '/api',
  '/live',
  '/chat/stream',
  '/vexo',
  '/in/',
  '/f/',
  '/v/',
  '/enquiry/',
  '/health',
  '/mcp',
  '/ai/',
  '/auth/',
  '/.well-known/',
  '/app/',
  '^/(careers|jobs)/.*[.](png|jpeg|webp|gif)$',
]
const toService = Object.fromEntries(FROM_SERVICE.map(path => [path, { target: service }]))

/** Home as everybody has it comes with the company's part: it's seen first. */
const COMPANY =
  /[\\/](client[\\/]company\.ts|(home-page|to-check-in|my-pay-slip|home-notices|your-work-section|my-time-card)\.tsx)$/

/**
 * On a slow line each file costs more by its journey than by its size: what many pages share comes in one. The modules
 * and the registry that reads them stay in one file as well, or it would run before they are registered.
 */
const FILES = [
  { name: 'start', tags: ['$initial' as const], priority: 3 },
  {
    name: 'kit',
    test: /[\\/]client[\\/](ui|core)[\\/]|[\\/]model[\\/]|lucide-react/,
    minShareCount: 8,
    maxModuleSize: 3000,
    priority: 2,
  },
  { name: 'company', test: COMPANY, priority: 1 },
]

/** In daily work one server shows both; the service does it by the same rule. */
const careersAddresses: Plugin = {
  name: 'careers-addresses',
  configureServer: ({ middlewares }) =>
    void middlewares.use((request, _response, next) => {
      const [path = ''] = (request.url ?? '').split('?')
      // what has an ending is a file, such as the site's own code
      if (isApplyPath(path) && !path.includes('.')) request.url = '/careers.html'
      next()
    }),
}

/** Browsers draw what stands above a stylesheet before it has come; the app's script waits for it all the same. */
const firstPictureFirst: Plugin = {
  name: 'first-picture-first',
  transformIndexHtml: {
    order: 'post',
    handler(html, { path }) {
      // the careers site comes with its text written, which nobody is to see without its look
      if (path !== '/index.html') return html
      const [styles = ''] = html.match(/ *<link rel="stylesheet"[^>]*>\n/) ?? []
      return html.replace(styles, '').replace('  </body>', `${styles}  </body>`)
    },
  },
}

const app = {
  outDir: '../dist/client',
  emptyOutDir: true,
  target: 'es2022',
  // what draws maps is larger than all else, and comes only with a map
  chunkSizeWarningLimit: 1200,
  rolldownOptions: { output: { codeSplitting: { groups: FILES } } },
}

/** Built apart, so that its visitors fetch nothing that only the app needs. */
const careersSite = {
  ...app,
  emptyOutDir: false,
  copyPublicDir: false,
  rolldownOptions: { input: 'client/careers.html' },
}

/** What the service draws that site's pages with, before a script has run. */
const careersPages = {
  ssr: 'careers/written-pages.tsx',
  outDir: '../dist/client',
  emptyOutDir: false,
  copyPublicDir: false,
  minify: true,
  rolldownOptions: { output: { entryFileNames: 'careers-pages.js' } },
}

const BUILDS: Record<string, BuildOptions> = { careers: careersSite, 'careers-pages': careersPages }

export default defineConfig(({ mode }) => ({
  root: 'client',
  plugins: [react(), tailwind(), careersAddresses, firstPictureFirst],
  build: BUILDS[mode] ?? app,
  // the service's process says nothing of that
  ...(mode === 'careers-pages' && { define: { 'process.env.NODE_ENV': '"production"' } }),
  ssr: { noExternal: true },
  server: { port: 5173, proxy: toService },
}))
