import type { AwayRecord } from '../../../../model/hiring/application'

/** "45 s", "2 min", "1 min 1 s", "1 h 0 min" */
export function awayText(ms: number) {
  const seconds = Math.round(ms / 1000)
  if (seconds < 60) return `${seconds} s`
  if (seconds < 3600) return `${Math.floor(seconds / 60)} min${seconds % 60 ? ` ${seconds % 60} s` : ''}`
  return `${Math.floor(seconds / 3600)} h ${Math.round((seconds % 3600) / 60)} min`
}

/** "2:05:09 pm", of the digits of a moment as it's written */
export function wallClock(moment: string) {
  const [, hour = '0', minute = '00', second = '00'] = /T(\d\d):(\d\d)(?::(\d\d))?/.exec(moment) ?? []
  const hours = Number(hour)
  return `${hours % 12 || 12}:${minute}:${second} ${hours < 12 ? 'am' : 'pm'}`
}

/** Those that follow each other on one question, together. */
export function awayRuns(switches: AwayRecord[]) {
  const runs: AwayRecord[][] = []
  for (const one of switches) {
    const last = runs.at(-1)
    if (last?.[0]?.q === one.q) last.push(one)
    else runs.push([one])
  }
  return runs
}
