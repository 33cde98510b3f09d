const FILTERS: Record<string, Record<string, string>> = {
  started: {},
  submitted: { status: 'sent' },
  passed: { status: 'sent' },
  reviewed: { status: 'in_review' },
  approved: { status: 'approved' },
}
/** Nobody is listed by them: page views aren't applicants, and who joined is in People. */
const NO_LIST = ['views', 'joined', 'probation']

/** Which candidates a stage of the funnel leads to; nothing for one that leads nowhere. */
export function funnelFilter(stage: string): Record<string, string> | undefined {
  if (NO_LIST.includes(stage)) return undefined
  return stage.startsWith('step:') ? { step: stage.slice('step:'.length) } : (FILTERS[stage] ?? {})
}
