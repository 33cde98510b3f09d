import tailwind from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

const service = `http://localhost:${process.env.PORT ?? 8080}`
const toService = Object.fromEntries(
  ['/api', '/live', '/chat/stream', '/vexo', '/f/', '/v/', '/health', '/app/'].map(path => [
    path,
    { target: service },
  ]),
)

/** Home as everybody has it comes with the company's part: it's seen first. */
const COMPANY = /[\\/](client[\\/]company\.ts|(home-page|home-notices|your-work-section|my-time-card)\.tsx)$/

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

export default defineConfig({
  root: 'client',
  plugins: [react(), tailwind()],
  build: {
    outDir: '../dist/client',
    emptyOutDir: true,
    target: 'es2022',
    // what draws maps is larger than all else, and comes only with a map
    chunkSizeWarningLimit: 1200,
    rolldownOptions: { output: { codeSplitting: { groups: FILES } } },
  },
  server: { port: 5173, proxy: toService },
})
