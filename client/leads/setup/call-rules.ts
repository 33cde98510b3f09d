import type { LeadsRules } from '../../../model/leads/rules'
import { minutesOfTime, timeOfMinutes } from '../../../model/time/pattern-arithmetic'

/** The tries as people write them: the first two by how long after the lead came in, the others by day and time. */
export interface CallRules {
  maxTries: number
  early: { hours: number; minutes: number }[]
  late: { day: number; time: string }[]
}

export function typedRules(rules: LeadsRules): CallRules {
  const after = (minutes: number) => ({ hours: Math.floor(minutes / 60), minutes: minutes % 60 })
  const on = (day: number, hour: number) => ({ day, time: timeOfMinutes(Math.round(hour * 60)) })
  return {
    maxTries: rules.maxTries || 5,
    early: [after(rules.t1Min), after(Math.round(rules.t2Hrs * 60))],
    late: [on(rules.t3Day, rules.t3Hour), on(rules.t4Day, rules.t4Hour), on(rules.t5Day, rules.t5Hour)],
  }
}

export function rulesOf({ maxTries, early, late }: CallRules) {
  const [first = 0, second = 0] = early.map(({ hours, minutes }) => hours * 60 + minutes)
  // an emptied time is midnight, which moves into calling hours
  const [third, fourth, fifth] = late.map(({ day, time }) => ({
    day,
    hour: minutesOfTime(time || '00:00') / 60,
  }))
  return {
    ...{ maxTries, t1Min: first, t2Hrs: second / 60 },
    ...{ t3Day: third?.day, t3Hour: third?.hour },
    ...{ t4Day: fourth?.day, t4Hour: fourth?.hour },
    ...{ t5Day: fifth?.day, t5Hour: fifth?.hour },
  }
}
