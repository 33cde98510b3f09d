import type { AiAppsWaiting } from './ai-apps/waiting'
import type { DocumentsWaiting } from './documents/waiting'
import type { GradesWaiting } from './grades/waiting'
import type { LettersWaiting } from './letters/waiting'
import type { MoneyWaiting } from './money/waiting'
import type { NoticesWaiting } from './notices/waiting'
import type { PayrollWaiting } from './payroll/waiting'
import type { PeopleWaiting } from './people/waiting'
import type { ArgsOf, MethodName } from './rpc'
import type { SigningWaiting } from './signing/waiting'
import type { TimeWaiting } from './time/waiting'
import type { UndoWaiting } from './undo/waiting'

/** The sorts of things that wait for somebody's answer, each with the record that its row draws; null where the item says it all. */
export interface Waiting
  extends AiAppsWaiting,
    DocumentsWaiting,
    GradesWaiting,
    LettersWaiting,
    MoneyWaiting,
    NoticesWaiting,
    PayrollWaiting,
    PeopleWaiting,
    SigningWaiting,
    TimeWaiting,
    UndoWaiting {}

export type WaitingSort = keyof Waiting

/** Something that waits for its reader, told alike whichever module it comes from. */
export interface WaitingItem<Sort extends WaitingSort = WaitingSort> {
  sort: Sort
  id: string
  /** a sentence that stands alone */
  title: string
  sub: string
  /** the moment or the day since which it waits */
  since: string
  /** the days that it is about, where its record tells none */
  about?: { start: string; end: string }
  /** the day by which it wants an answer, if any */
  due?: string
  urgent?: boolean
  /** whom it comes from; nobody where the service found it */
  from?: { id: string; name: string }
  /** where it is looked at, and answered in other ways */
  page: string
  params: Record<string, string>
  /** what answers it with one press */
  act?: WaitingAct
  record: Waiting[Sort]
}

/** The most urgent first, then by the day that each wants an answer by; what names none comes last. */
export const byUrgency = (
  one: Pick<WaitingItem, 'urgent' | 'due'>,
  other: Pick<WaitingItem, 'urgent' | 'due'>,
) =>
  Number(other.urgent ?? false) - Number(one.urgent ?? false) ||
  (one.due || LAST).localeCompare(other.due || LAST)
const LAST = '9999'

/** A call that is sent as it stands: it names the `rev` that was seen, where its method asks for that. */
export interface WaitingAct {
  fn: MethodName
  args: unknown[]
  label: string
  /** what to say once it's done */
  done: string
  /** the same call with a moment to undo it, and the method that does so: for screens that offer Undo */
  undo?: { args: unknown[]; fn: MethodName; id: string }
}

/** Checked against the method that it calls. */
export const waitingAct = <Name extends MethodName>(
  fn: Name,
  args: ArgsOf<Name>,
  words: Pick<WaitingAct, 'label' | 'done'>,
  undo?: { args: ArgsOf<Name>; fn: MethodName; id: string },
): WaitingAct => ({ fn, args, ...words, ...(undo && { undo }) })
