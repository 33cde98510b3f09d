import type {
  Pair,
  ReplyLinks,
  VexoQuestion,
  VexoReply,
  VexoTask,
} from '../../../model/assistant/conversation'
import { newReply } from '../../../model/assistant/fold-event'
import type { VexoRunRequest } from '../../../model/assistant/streams'
import type { ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { mayCall } from '../../kernel/rights'
import type { Skill, Work } from '../../kernel/skill'
import { pageAddress } from '../../notify'
import { whoMay } from '../../people'
import type { Engine, ModelCall, Said, Use } from '../engine/engine'
import { engineOf } from '../engine/engine-of'
import { modelsInUse } from '../engine/model/in-use'
import type { PendingUse } from '../records'
import { webSkills } from '../web-search/web-skills'
import { workOf } from './work'

/** One answer of the assistant while it is made. */
export interface Run {
  call: ReadCall
  engine: Engine
  /** what the caller may have done */
  skills: Skill[]
  page: VexoRunRequest['page']
  task?: VexoTask | undefined
  thread: string
  work: Work
  links: ReplyLinks
  /** all events so far, as people see them */
  reply: VexoReply
  /** what was said before, and what this run adds */
  before: Said[]
  said: Said[]
  /** what it needs to know before it goes on */
  unclear: PendingUse[]
  questions: VexoQuestion[]
  hasReadWritten: boolean
  /** what they typed was taken for the answer to a question, and may have been meant otherwise */
  isGuessed: boolean
  /** in their own words, with what else it says of what waited for it */
  typedAnswer?: { text?: string; values: Use['values']; isPart?: true }
  /** why they are asked what they were asked already */
  askedAgain?: string
  calls: ModelCall[]
}

export function newRun(call: ReadCall, { page, task, thread }: VexoRunRequest): Run {
  const { work, links } = workOf({
    ...{ ask: call.ask, me: call.me, now: call.now, page, thread },
    whoMay: (name, least) => whoMay(call, name, least),
    addressOf: link => pageAddress(call, link),
  })
  return {
    call,
    engine: engineOf(call),
    skills: [...call.modules.skills, ...webSkills(call)].filter(({ by }) => mayCall(call, call.me, by)),
    page,
    task,
    thread: '',
    work,
    links,
    reply: newReply(randomText(), Date.now()),
    before: [],
    said: [],
    unclear: [],
    questions: [],
    // of the page it is told nothing that others wrote; the built-in rules read neither
    hasReadWritten: modelsInUse(call).length > 0 && Boolean(task),
    isGuessed: false,
    calls: [],
  }
}

/** What a skill was given, as the trail lists it. */
export const pairsOf = (values: Record<string, unknown>): Pair[] =>
  Object.entries(values).flatMap(([k, v]) =>
    v === undefined || v === '' ? [] : [{ k, v: typeof v === 'string' ? v : JSON.stringify(v) }],
  )
