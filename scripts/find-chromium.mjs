import { spawnSync } from 'node:child_process'

/** The machine's own browser; without one, the test tool brings its own. */
export function findChromium() {
  return process.env.CHROMIUM ?? ['chromium', 'chromium-browser', 'google-chrome'].map(which).find(Boolean)
}

export function which(command) {
  return spawnSync('which', [command], { encoding: 'utf8' }).stdout.trim() || undefined
}
