import type { Role } from '../../model/access'
import type { LinkName } from '../../model/outside-links'
import type { IsRead } from '../../model/read-names'
import type { Right } from '../../model/right'
import type { Argument } from './arguments'
import type { ChangeCall, ReadCall } from './call'
import type { OuterCall } from './outer-call'

/**
 * One method per name in a module's contract; a missing handler doesn't compile, nor a read that the client would
 * take for a change or the other way round: its contract's traits say what the name doesn't.
 */
export type MethodsOf<Contract> = {
  [Name in keyof Contract]: Contract[Name] extends (...args: infer Args) => infer Answer
    ? OfKind<KindByName<Name>, Args, Answer>
    : never
}

/** The address of a stream says nothing. */
type KindByName<Name> = Name extends `/${string}`
  ? Method['kind']
  : 'outer' | (IsRead<Name> extends true ? 'read' : 'change' | 'danger')

export type Method<Args extends unknown[] = any, Answer = any> =
  InnerMethod<Args, Answer> | OuterMethod<Args, Answer>

type OfKind<Kind, Args extends unknown[], Answer> = Method<Args, Answer> & { kind: Kind }

/**
 * Reads what a company holds. A read that leaves a mark (an access log, an "opened" sign) does so in `mark`:
 * nothing is announced, and under view-as only a mark that says so is left.
 */
export function read<Args extends unknown[], Answer, Prepared, Of = unknown>(
  method: InnerOptions<Args, Answer, Prepared, ReadCall> & {
    mark?(call: ChangeCall & { prepared: Awaited<Prepared> }, ...args: Args): void
    markViewAs?: boolean
    /** whether there is anything to mark: to leave one waits for whoever saves just then */
    mustMark?(call: ReadCall): boolean
    /** takes seconds where thousands work: a company's next one waits for it, and its other pages for neither */
    oneByOne?: true
    /** its `prepare` writes and takes it back (`rehearse`): it takes its turn among the company's saves, as nobody else may write meanwhile */
    rehearses?: true
    /** answers also when the mark can't be left, as with a full disk */
    markMayFail?: boolean
    counts?: Counting<Args, Of>
  },
): OfKind<'read', Args, Answer> {
  return { ...method, kind: 'read' } as unknown as OfKind<'read', Args, Answer>
}

/** Changes what a company holds, in one transaction with its idempotency key. */
export function change<Args extends unknown[], Answer, Prepared>(
  method: InnerOptions<Args, Answer, Prepared, ChangeCall>,
): OfKind<'change', Args, Answer> {
  return { ...method, kind: 'change' } as unknown as OfKind<'change', Args, Answer>
}

/** A change that can't be taken back, or that lets others in: the assistant asks before it does one. */
export function danger<Args extends unknown[], Answer, Prepared>(
  method: InnerOptions<Args, Answer, Prepared, ChangeCall>,
): OfKind<'danger', Args, Answer> {
  return { ...method, kind: 'danger' } as unknown as OfKind<'danger', Args, Answer>
}

/** For people who aren't signed in to a company, or who go from one to another. */
export function outer<Args extends unknown[], Answer>(
  method: Omit<OuterMethod<Args, Answer>, 'kind' | 'takes'> & { takes: NoInfer<Takes<Args>> },
): OfKind<'outer', Args, Answer> {
  return { ...method, kind: 'outer' } as unknown as OfKind<'outer', Args, Answer>
}

export interface InnerMethod<Args extends unknown[] = any, Answer = any> {
  kind: 'read' | 'change' | 'danger'
  title: string
  may: May
  takes: Takes<Args>
  takesRows?: true
  prepare?(call: ReadCall, args: Args): Promise<unknown>
  unsaved?(prepared: any): Answer | undefined
  keeps?(args: Args, prepared: unknown): Args
  run(call: ReadCall & ChangeCall & { prepared: unknown }, ...args: Args): Answer
  answer?(call: ReadCall, answer: Answer, args: Args): Promise<Answer>
  write?(call: ReadCall, answer: Answer): Iterable<string>
  mark?(call: ChangeCall & { prepared: unknown }, ...args: Args): void
  markViewAs?: boolean
  mustMark?(call: ReadCall): boolean
  markMayFail?: boolean
  oneByOne?: true
  rehearses?: true
  counts?: Counting<Args>
}

/** How often something is read. It is written later, for many together: strangers who look wait for nobody who saves. */
interface Counting<Args extends unknown[], Of = any> {
  /** what this call adds one to, as plain data */
  of(call: ReadCall, ...args: Args): Of
  add(call: ChangeCall, of: Of, times: number): void
}

interface OuterMethod<Args extends unknown[] = any, Answer = any> {
  kind: 'outer'
  title: string
  takes: Takes<Args>
  /** such as one that draws a paper: apart from the short reads that every page waits for */
  long?: true
  /** changes what open pages tell everybody */
  announces?: true
  run(call: OuterCall, ...args: Args): Answer | Promise<Answer>
}

/**
 * What whoever calls must have; or the purpose of the private link whose key is the first argument; or who may call from the
 * careers site, where the first argument is the site or an application.
 */
type May = Role | Right | { link: LinkName } | { site: 'visitor' | 'candidate' }

/** The purpose of the link with which a method is called, if it is for links. */
export const linkOf = ({ may }: InnerMethod) =>
  typeof may === 'object' && 'link' in may ? may.link : undefined

/** Who may call a method from the careers site, if it is for that. */
export const siteCallerOf = ({ may }: InnerMethod) =>
  typeof may === 'object' && 'site' in may ? may.site : undefined

/** The part of the product in which a method lies. */
export const areaOf = ({ may }: InnerMethod) =>
  typeof may === 'object' && 'area' in may ? may.area : undefined

type Takes<Args extends unknown[]> = { [Index in keyof Args]-?: Argument<Args[Index]> }

interface InnerOptions<Args extends unknown[], Answer, Prepared, Call> {
  /** what it does, in the words of a menu */
  title: string
  may: May
  takes: NoInfer<Takes<Args>>
  /** a whole table comes in, such as an import or the salaries of 10,000 people: more fields than others are sent */
  takesRows?: true
  /** what must wait before the transaction, as plain data: another process saves; rights are checked again there */
  prepare?(call: ReadCall, args: NoInfer<Args>): Promise<Prepared>
  /** the answer, where what was prepared is to change nothing: strangers may send as much of that as they like */
  unsaved?(prepared: NoInfer<Prepared>): NoInfer<Answer> | undefined
  /** the arguments without the thousands of lines that `prepare` has done with: others' saves would wait while they are read again */
  keeps?(args: NoInfer<Args>, prepared: NoInfer<Prepared>): NoInfer<Args>
  /** `[...Args]`, as TypeScript would not find out `Prepared` from plain `Args` */
  run(call: Call & { prepared: Prepared }, ...args: [...Args]): Answer
  /** what must wait after the commit, such as drawing a document, or is too long to be kept for a second try: nobody's save waits for it */
  answer?(call: ReadCall, answer: NoInfer<Answer>, args: NoInfer<Args>): Promise<NoInfer<Answer>>
  /** the whole answer as JSON, piece by piece, where it is too large to put together */
  write?(call: ReadCall, answer: NoInfer<Answer>): Iterable<string>
}
