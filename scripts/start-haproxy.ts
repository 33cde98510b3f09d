import { spawn } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

type Places = Record<'VKX_WAY_IN' | 'VKX_CELL_A' | 'VKX_CELL_B', string>

/** Runs HAProxy as the docs set it up, with the lines of companies that moved. */
export function startHaproxy(places: Places, moved = '') {
  mkdirSync('dist', { recursive: true })
  const folder = mkdtempSync('dist/haproxy-')
  cpSync('docs/haproxy', folder, { recursive: true })
  const change = (name: string, to: (text: string) => string) =>
    writeFileSync(join(folder, name), to(readFileSync(join(folder, name), 'utf8')))
  change('cells.map', text => `${moved}\n${text}`)
  for (const [name, place] of Object.entries(places))
    change('haproxy.cfg', text => text.replace(new RegExp(`(setenv ${name}) .*`), `$1 "${place}"`))
  // whoever isn't root has no rights to give up
  if (process.getuid?.()) change('haproxy.cfg', text => text.replace(/^ +(user|group|chroot) .*\n/gm, ''))
  const proxy = spawn('haproxy', ['-db', '-f', join(folder, 'haproxy.cfg')], { stdio: 'ignore' })
  proxy.once('exit', () => rmSync(folder, { recursive: true }))
  return proxy
}
