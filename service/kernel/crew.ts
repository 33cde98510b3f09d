import { availableParallelism } from 'node:os'
import type { Audience } from './answer-in-parts'
import type { Office } from './office'
import { type TaskData, type TaskName, type TaskResult, tasks } from './tasks'
import { type Options, Team } from './team'

/**
 * Does the work that touches data, in processes of its own. Whose work it is decides how much of the crew they get: a
 * company's changes go in order to one process, its reads hold at most half of those for short reads, and half of those
 * for long ones; what is too much waits its turn here. So one company's worst slows only itself.
 */
export interface Crew {
  ask<Name extends TaskName>(
    name: Name,
    data: TaskData<Name>,
    where?: Where,
    audience?: Partial<Audience>,
  ): Promise<TaskResult<Name>>
  close(): Promise<void>
}

/**
 * A company's number, or the address of somebody who hasn't said which company is theirs. Those who look at a careers site
 * are one as well: however many come, and from wherever, they take nothing from other companies.
 */
type Who = number | string | undefined

export interface Where {
  /** the company that the work changes; `reads` names whose it is when it changes nothing, or only prepares that */
  changes?: Who
  reads?: Who
  /** long by its nature, such as a paper, a picture or an export: apart from the short reads that every page waits for */
  long?: boolean
  /** takes long, and nobody waits for it */
  aside?: boolean
  /** who takes turns with others for what `reads` names together */
  line?: string
  /** leaves a process to those of the same company who open pages */
  inTalk?: boolean
  /** so much was sent that it leaves one process to others, whoever sent it */
  much?: boolean
  /** waits until nobody else of the same company does */
  behind?: boolean
  /** whether its answer finds room in the main process, also where another of its line is begun; until then it waits */
  hasRoom?(isBegun: boolean): boolean
  /** waits for the process in which its company is usually at work */
  atHome?: boolean
  /** isn't begun anew when its process ended over somebody else's work: it may have sent something */
  once?: boolean
  /** gives no sign of life until it is done: only when it takes too long is it taken for stuck */
  silent?: boolean
  /** milliseconds after which it is ended */
  longest?: number
}

/** All work in the calling process, for tests and small tools. */
export function crewOfOne(office: Office): Crew {
  return {
    async ask(name, data, _where, audience) {
      return structuredClone<TaskResult<typeof name>>(
        await runTask(office, name, structuredClone(data), audience as Audience),
      )
    },
    close: async () => {},
  }
}

/** Milliseconds. Whoever waits for an answer has given up long before. */
const LONGEST = 600_000
/** In which a whole company's data leaves for a slow line. */
const LONGEST_ASIDE = 3_600_000

/**
 * Megabytes. Saves make little, but where thousands of people were just read, whoever saves next waits while what is kept of
 * them is copied: of 64 MB that takes 30 ms.
 */
const NEW_OF_SAVES = 8

/** At least four to read: of two, one question would take all that its company may have. */
export function crewOfProcesses(
  script: string,
  { cores = availableParallelism(), silence = 30_000 } = {},
): Crew {
  const team = (size: number, share: number, how: Partial<Options> = {}) =>
    new Team(script, { size, share, silence, longest: LONGEST, ...how })
  const among = (least: number, count: number, most: number) =>
    Math.min(most, Math.max(least, Math.ceil(count)))
  const count = among(4, cores / 2, 6)
  const readers = team(count, Math.floor(count / 2))
  const long = team(4, 2, { last: true })
  const writers = team(among(2, cores / 3, 4), 1, { mostNew: NEW_OF_SAVES })
  const aside = team(2, 1, { last: true, longest: LONGEST_ASIDE })
  return {
    ask(name, data, where = {}, audience) {
      const { changes, reads, ...how } = where
      const chosen = changes !== undefined ? writers : how.aside ? aside : how.long ? long : readers
      return chosen.ask({ name, data, who: changes ?? reads, audience, ...how })
    },
    close: async () => {
      await Promise.all([readers, long, writers, aside].map(one => one.close()))
    },
  }
}

/** Each piece of work holds open the companies it comes to. */
export async function runTask<Name extends TaskName>(
  office: Office,
  name: Name,
  data: TaskData<Name>,
  audience?: Audience,
) {
  const task = tasks[name] as (office: Office, data: TaskData<Name>, audience?: Audience) => unknown
  const companies = office.companies.visit()
  try {
    return (await task({ ...office, companies }, data, audience)) as TaskResult<Name>
  } finally {
    companies.leave()
  }
}
