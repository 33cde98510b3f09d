/*
 * Turns the page parameters a chart or link passes on into a drill, and the drill into a request
 * filter and readable chips. drillOf keeps most values as text, drillFilter makes numbers where
 * the request wants them, and drillChips words them. withoutDrill answers a smaller copy, from
 * which filter and chips can be made anew.
 */
import { WEEKDAY_ABBR } from '../../../model/dates'
import type { ApplicationFilter } from '../../../model/hiring/application-methods'

/** What other pages narrowed the list by: each can be taken off, and none chosen here. */
const KEYS = [
  'step',
  'link',
  'linkLabel',
  'device',
  'dow',
  'hour',
  'stage',
  'reviewer',
  'verdict',
  'reviewerName',
] as const
export type Drill = Partial<Record<(typeof KEYS)[number], string>> & { band?: [number, number] }

export function drillOf(params: Record<string, string>): Drill {
  // The upper end alone does nothing: without scoreMin there is no band. A scoreMin of 40 by
  // itself gives [40, 100].
  const { scoreMin, scoreMax = '100' } = params
  return {
    ...Object.fromEntries(KEYS.flatMap(key => (params[key] ? [[key, params[key]]] : []))),
    ...(scoreMin && { band: [Number(scoreMin), Number(scoreMax)] }),
  }
}

export function drillFilter({
  band,
  verdict,
  dow,
  hour,
  linkLabel: _label,
  reviewerName: _name,
  ...same
}: Drill) {
  // Hour and weekday are still text here, so '0' counts as given. A verdict goes along only with
  // its reviewer, and the two label texts never do.
  return {
    ...same,
    ...(dow && { dow: Number(dow) }),
    ...(hour && { hour: Number(hour) }),
    ...(same.reviewer && verdict && { verdict: verdict as NonNullable<ApplicationFilter['verdict']> }),
    ...(band && { scoreMin: band[0], scoreMax: band[1] }),
  } satisfies ApplicationFilter
}

const DEVICES: Record<string, string> = {
  ...{ android: 'Android', ios: 'iPhone', desktop: 'a computer', tablet: 'a tablet' },
}

/** A chip for each, in words. */
export function drillChips(drill: Drill): [key: keyof Drill, text: string][] {
  const { dow, hour, device, step, link, linkLabel, band, stage, reviewer, verdict, reviewerName } = drill
  const chips: [keyof Drill, string | undefined][] = [
    ['dow', dow && `${WEEKDAY_ABBR[Number(dow)]}s`],
    ['hour', hour && `${hour}:00–${Number(hour) + 1}:00`],
    ['device', device && `On ${DEVICES[device] ?? device}`],
    ['step', step && 'Reached a step'],
    ['link', link && `Link: ${linkLabel || link}`],
    ['linkLabel', !link && linkLabel ? `Link: ${linkLabel}` : undefined],
    ['band', band && `Auto score ${band[0]}–${band[1]}`],
    ['stage', stage && `Stopped at ${stage}`],
    [
      'reviewer',
      reviewer && `${verdict === 'yes' ? 'Said yes' : 'Reviewed'}: ${reviewerName || 'a reviewer'}`,
    ],
  ]
  // verdict and reviewerName have no chip of their own, as the reviewer's chip words them.
  return chips.flatMap(([key, text]) => (text ? [[key, text]] : []))
}

/** With what only says more of it. */
const WITH: Partial<Record<keyof Drill, (keyof Drill)[]>> = {
  link: ['linkLabel'],
  reviewer: ['verdict', 'reviewerName'],
}

/**
 * Without WITH, taking off link would leave linkLabel behind, and drillChips would show that as a
 * chip again.
 */
export const withoutDrill = (drill: Drill, key: keyof Drill): Drill =>
  Object.fromEntries(
    Object.entries(drill).filter(([own]) => own !== key && !WITH[key]?.includes(own as keyof Drill)),
  )
