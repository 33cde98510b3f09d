import type { Request } from './read-request'

type Told = Pick<Request, 'text' | 'days'>

/** "Met Azad today, next meeting on 5 January": what is planned isn't on the day of what is over. */
export function plannedDays({ text, days }: Told) {
  const planned = days.filter(({ at }) => !TOLD_OF_MEETING.test(text.slice(0, at)))
  return planned.length ? planned : days
}

/** All that was told before the plan, where `day` is a part of that. */
export function toldBeforePlan({ text, days }: Told, day: Request['days'][number]) {
  const [first] = plannedDays({ text, days })
  if (!first || day.at >= first.at) return undefined
  return /^.*(?=[,.;])/s.exec(text.slice(0, first.at))?.[0].trim()
}

const TOLD_OF_MEETING =
  /(?:^|[,.;] ?)(?:(?:i|we|just|and|today|yesterday) )*(?:met|saw|visited|spoke|talked|called|phoned|had)(?!\p{L})[^,.;]*$/iu
