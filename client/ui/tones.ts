/** What a colour says: soft behind strong text of the same hue. */
export const TONES = {
  neutral: 'bg-surface text-muted',
  good: 'bg-good-soft text-good',
  warn: 'bg-warn-soft text-warn',
  bad: 'bg-bad-soft text-bad',
  info: 'bg-info-soft text-info',
  violet: 'bg-violet-soft text-violet-ink',
  rose: 'bg-rose-soft text-rose',
}
export type Tone = keyof typeof TONES
