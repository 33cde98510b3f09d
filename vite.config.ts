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

export default defineConfig({
  root: 'client',
  plugins: [react(), tailwind()],
  build: {
    outDir: '../dist/client',
    emptyOutDir: true,
    target: 'es2022',
    // what draws maps is larger than all else, and comes only with a map
    chunkSizeWarningLimit: 1200,
  },
  server: { port: 5173, proxy: toService },
})
