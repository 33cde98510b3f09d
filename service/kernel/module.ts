import type { AccessArea, Role } from '../../model/access'
import type { CardField } from '../../model/chat/chat'
import type { CompanyModule } from '../../model/company/details'
import type { DocumentDetail } from '../../model/documents/hub'
import type { LackingPapers } from '../../model/documents/sorting'
import type { EventName, Events } from '../../model/events'
import type { FieldEntity } from '../../model/fields/custom-field'
import type { OnboardingPreview } from '../../model/journeys/onboarding-preview'
import type { WrittenPage } from '../../model/kernel/written-page'
import type { LetterPerson } from '../../model/letters/letter'
import type { NotifyKind } from '../../model/notify/kinds'
import type { FollowedPerson } from '../../model/notify/methods'
import type { CompanyOutline } from '../../model/operator/company-outline'
import type { FeedPath, IncomingPath, PagePath } from '../../model/outside-links'
import type { Paper } from '../../model/papers/paper'
import type { PayParts } from '../../model/payroll/pay-parts'
import type { ExtraAbility } from '../../model/people/access-page'
import type { MyWorkTask } from '../../model/projects/my-work'
import type { Right } from '../../model/right'
import type { MethodName } from '../../model/rpc'
import type { BootPart } from '../../model/shell/boot'
import type { StartItem } from '../../model/shell/methods'
import type { SearchHit, SearchKind } from '../../model/shell/search'
import type { YearSummary } from '../../model/shell/year'
import type { UndoPlan } from '../../model/undo/methods'
import type { WaitingSort } from '../../model/waiting'
import type { ChangeCall, ReadCall } from './call'
import type { Member } from './caller'
import type { CellQuestion } from './cells'
import type { PlainPage } from './http'
import type { Job } from './job'
import type { Method } from './method'
import type { PushSenders } from './push-sender'
import type { SampleStep } from './sample'
import type { SiteAddress, SitePage, SitePicture } from './site-pages'
import type { Skill } from './skill'
import type { Kind, Rec, SeenKind } from './store/kind'
import type { Records } from './store/records'
import type { Where } from './store/where'
import type { Findable } from './store/word-search'
import type { Waits } from './waits'

/** One part of the product on the service's side; `service/modules.ts` lists them all. */
export interface Module {
  name: string
  methods: Record<string, Method>
  /** methods with an address of their own, which answer with events that leave as they are made */
  streams?: Record<string, Method>
  kinds?: Kind[]
  jobs?: Job[]
  /** what it does when something happened in another module, inside the same transaction */
  on?: { [Name in EventName]?: (call: ChangeCall, news: Events[Name]) => void }
  /** what a company starts with; done once in each, also in one that is older than the module */
  begin?(call: ChangeCall): void
  /** what a newer build does once with what a company holds, by a name that stays */
  catchUp?: Record<string, (call: ChangeCall) => void>
  /** its share of what those who run VexoKX know of a company, which follows from these kinds */
  outline?: {
    of: Kind[]
    read?(call: ReadCall): Partial<CompanyOutline>
    /** notes what a row for each company has no room for */
    note?(call: ReadCall): void
  }
  /** notes again in `accounts.db` what of it must be known there, when that was lost or the company came from elsewhere */
  relist?(call: ChangeCall): void
  /** what its pages ask first, read in an owner's name: after a start, people in a large company would wait seconds for it */
  readAhead?(call: ReadCall): void
  /** what it adds to the record with which the app starts */
  boot?(call: ReadCall): BootPart
  /** what waits for people's answers: badges count it, and lists bring it, from whichever module it comes */
  waits?: { [Sort in WaitingSort]?: Waits<Sort> }
  /** what it wants the caller to do, for their list of everything that waits for them */
  tasks?(call: ReadCall): MyWorkTask[]
  /** how many of those the badges of its pages count, beside what waits; `waiting` is how much waits on all pages */
  badges?(call: ReadCall, waiting: number): Record<string, number>
  /** erases the details of people once more, where an older copy brought them back, by what they are here */
  erases?: Record<string, (call: ChangeCall, id: string) => void>
  /**
   * what a company that is deleted takes back outside, such as its way into an account: read while its data is there, and
   * written down as jobs of the company `instead`, as it does none any more
   */
  leaves?(call: ReadCall): (instead: ChangeCall) => void
  /** whether somebody who left is still to be paid something: their account and tax number stay until then */
  owes?(call: ReadCall, person: string): boolean
  /** what it tells people about: the choices in their notification settings */
  notifies?: { [Kind in NotifyKind]?: Record<string, NotifyEvent> }
  /** who is finding their feet here, as far as the caller may follow them */
  joiners?(call: ReadCall): FollowedPerson[]
  /** who helps each of those, where somebody was chosen for it; one module offers it */
  helpers?(call: ReadCall): ReadonlyMap<string, { buddy: string; reviewer: string }>
  /** whether somebody has an approved day of leave: their devices keep quiet */
  isOnLeave?(call: ReadCall, person: string): boolean
  /** what somebody is paid in a usual month from a day on, for papers that say it; one module offers it */
  payParts?(call: ReadCall): (person: string, day: string) => PayParts | undefined
  /** what a usual month keeps back of somebody's pay for their provident fund, and what the company adds; one module offers it */
  providentFund?(call: ReadCall, person: string): { own: number; company: number } | undefined
  /** whether what was taken off pay for a day stays so, whatever is decided of it from now on; one module offers it */
  staysTakenOff?(call: ReadCall, day: string): boolean
  /** why the caller signs no paper that says what somebody is paid on a day, and who does; empty where they do */
  payKeptBack?(call: ReadCall): (person: string, day: string) => string
  /** what the work team of a department is called; one module offers it */
  teamOfDepartment?(call: ReadCall): (department: string) => string | undefined
  /** the numbers of people that papers print, such as "EMP-0012"; one module offers them */
  staffIds?(call: ReadCall): ReadonlyMap<string, string>
  /** as what those are paid who deleted their account and work on; one module offers it */
  forgottenNames?(call: ReadCall): ReadonlyMap<string, string>
  /** the company's seal on its pay documents, as a data URL: letters without one of their own carry it */
  paySeal?(call: ReadCall): string
  /** where the company's logo stands for people without an account, if it does; one module offers it */
  publicLogo?(call: ReadCall): string
  /** why a part of the product isn't open yet to somebody new; one module offers it */
  stillClosed?(call: ReadCall, member: Member, area?: AccessArea): string | undefined
  /** whether somebody new works no leads before it's signed that they are ready; one module offers it */
  waitsForLeads?(call: ReadCall, person: string): boolean
  /** whether somebody worked with leads in those days, or leads others who do; one module offers it */
  workedLeads?(call: ReadCall, person: string, days: { from: string; to: string }): boolean
  /** how many calls a seller is to make on a day; one module offers it */
  dailyCalls?(call: ReadCall): number
  /** what of records its pages hide for now, and the data that an owner takes along hides as well */
  shownInDownload?: ShownInDownload
  /** what the company itself wrote for a decision about somebody, by its name; one module offers it */
  ownLetter?(call: ReadCall, name: string): OwnLetter | undefined
  /** how somebody who is joining was hired; one module offers it */
  hire?(call: ReadCall, person: string): Hire | undefined
  /** what an applicant learns in their first weeks here, once they are hired; one module offers it */
  onboarding?(call: ReadCall, application: string): OnboardingPreview | undefined
  /** how far people came in each onboarding of theirs, the oldest first; one module offers it */
  onboarded?(call: ReadCall): ReadonlyMap<string, readonly Onboarded[]>
  /** what carries messages to phones and browsers */
  push?(call: ReadCall): PushSenders
  /** recorded decisions that an owner can undo, by kind */
  undo?: Record<string, UndoKind>
  /** what it counts of a year for the caller's year in review */
  year?(call: ReadCall, days: { from: string; to: string }): Partial<Pick<YearSummary, 'you' | 'company'>>
  /** its groups in the search over everything */
  search?: SearchSource[]
  /** what the assistant can look up and do there */
  skills?: Skill[]
  /** steps for the caller's Getting started list */
  firstSteps?(call: ReadCall): StartItem[]
  /** work in somebody's name that others take over before they leave */
  handOvers?: HandOver[]
  /** what is still to be settled with somebody who leaves, each in words, as far as the caller may know it */
  dues?(call: ReadCall, person: string, lastDay: string): string[]
  /** whom a paper that it filed was given to, beside those who see it among documents: names, and a count of more */
  gavePaperTo?(call: ReadCall, document: string): string[]
  /** the page of its own record with which a paper about somebody came, where the caller sees that */
  opensPaper?(call: ReadCall, document: string, person: string): DocumentDetail['opens']
  /** what of its records still needs a paper, as far as the caller sees to it */
  lacksPapers?(call: ReadCall): LackingPapers[]
  /** what waits for somebody who is let in, each in words, for the mail that welcomes them */
  welcomes?(call: ReadCall, person: string): string[]
  /** records of its own to which a company can add fields */
  bearsFields?: { [Entity in FieldEntity]?: FieldBearer }
  /** what a company's own roles can open beside their sections */
  abilities?: ExtraAbility[]
  /** records that papers prove and not everybody in its area sees, by the name that links give them: `comp_task` */
  proven?: Record<string, SeenKind>
  /** records on which people see who else is there: `person` for `person:k3f9…` */
  meetings?: Record<string, Meeting>
  /** pages for people without the app, by the first part of their address: `v` for `/v/…` */
  publicPages?: { [Path in PagePath]?: PublicPage }
  /** methods for what people send from those: they get the key and the fields, and answer the page that follows */
  pageForms?: { [Path in PagePath]?: MethodName }
  /** methods for what other services send, by the first part of their address: they get the link's key and a `ServiceMessage` */
  incoming?: { [Path in IncomingPath]?: MethodName }
  /** methods that answer a calendar for other programs, by the first part of their address: they get the link's key */
  feeds?: { [Path in FeedPath]?: MethodName }
  /**
   * addresses at which other programs ask as a public standard says, such as `GET /.well-known/…`, with the method that gives
   * its `ServiceAnswer` to a `ServiceMessage`. Where only people's apps get in, it's one of the `streams`, and answers once.
   */
  standards?: Record<`${'GET' | 'POST'} /${string}`, string>
  /** where in the app people go on who come back from another service, by the address it sends them to */
  comesBack?: Record<string, (origin: string, query: URLSearchParams) => string>
  /** what the addresses of careers sites show; one module offers it */
  site?: ShowSite
  /** what it tells other cells, where several share an address */
  cellQuestions?: CellQuestion[]
  /** titles of the tables its screens export as PDF, by their kind */
  reports?: Record<string, string>
  /** its share of the sample company's past */
  sample?: SampleStep[]
  /** how the kernel finds the people of a company; one module offers it */
  members?: Members
}

/** What the key at the end of an address shows; nothing for one that nobody was given. */
type PublicPage = (call: ReadCall, key: string) => PlainPage | WrittenPage | undefined

export interface OwnLetter {
  name: string
  /** `told` is what the decision tells, such as the new pay; refuses as long as something is missing */
  write(person: LetterPerson, told: Record<string, string>): OwnPaper
}

export interface OwnPaper {
  paper: Paper
  signedBy: string
  /** shows what colleagues and managers don't see */
  isPrivate: boolean
  tellsPay: boolean
  /** what of their locked file it shows, in words */
  discloses: string
}

export interface Hire {
  /** path of their own page on the careers site, until their application is deleted; under `/join` they fill in their details */
  page?: string
  /** what they accept as their last step, in place of the usual agreement */
  contract?: { name: string; status: 'sent' | 'viewed' | 'accepted' }
  /** id of the file of their signed contract */
  signedFile?: string
}

export interface Onboarded {
  person: string
  begun: string
  /** signed for work on their own: live leads, production or clients */
  isReady: boolean
  hasFinished: boolean
}

/** The company is the one that the address names, where it names any; nothing where there is no such page. */
type ShowSite = (
  call: ReadCall | undefined,
  address: SiteAddress,
) => SitePage | SitePicture | Promise<SitePicture | undefined> | undefined

interface Meeting {
  openedBy: MethodName
  /** finds the record as that method does, and refuses whoever may not open it */
  need(call: ReadCall, id: string): unknown
}

/** By the name of a kind: what of a record shows, or nothing. `records` reads them as they were at that moment. */
export type ShownInDownload = (
  records: <T>(kind: Kind<T>) => Records<T>,
) => Record<string, (record: any) => Rec<object> | undefined>

interface HandOver {
  key: string
  /** as the leaving checklist calls it */
  label: string
  /** how much is still open */
  count(call: ReadCall, person: string): number
  /** gives all of it to one other person, where that makes sense */
  pass?(call: ChangeCall, from: string, to: string): void
  /** makes it nobody's, where whoever gives it out finds it */
  release?(call: ChangeCall, person: string): void
  /** who can take it over, where that isn't everybody who stays */
  takers?(call: ReadCall): readonly string[]
}

export interface FieldBearer {
  /** where the records are at home; also the live area in which changed fields are announced */
  area: AccessArea
  /** the part of the product that the company must have switched on */
  companyModule?: CompanyModule
  /** what the caller may do with the added fields of a record; nothing for an id that no record has */
  rights(call: ReadCall): (record: string) => 'change' | 'see' | 'none' | undefined
  /** ids of the records that devices of the caller hold whole, for lists that show fields */
  listed?(call: ReadCall): readonly string[]
}

export interface Members {
  get(call: ReadCall, id: string): Member | undefined
  /** also by an address that they are to sign in with from now on, and haven't yet */
  byEmail(call: ReadCall, email: string): Member | undefined
  emails(call: ReadCall): string[]
  /** reads all of them bit by bit, as nearly every change asks for some: of thousands that takes longer than others may wait to save */
  readAll(call: ReadCall): Promise<void>
  /** somebody who sees everything */
  owner(call: ReadCall): Member | undefined
  /** how many have ever begun to work here */
  joined(call: ReadCall): number
  /** who sees what only these people and those who answer for them see in an area */
  seeing(call: ReadCall, people: Iterable<string>, area: string): Iterable<string>
  /** ids of the people meant by an id or a name */
  named(call: ReadCall, idOrName: string): string[]
}

export interface SearchSource<T = any> {
  key: SearchKind
  label: string
  /** the method that lists the same records: whoever may call it finds them */
  listedBy: MethodName
  kind: SeenKind<T>
  /** what of all that the caller sees they find, and by what */
  among(call: ReadCall): Findable<T>[]
  /** the one whose short code was typed, such as "OPS-12"; it stands before the others */
  withCode?(call: ReadCall, typed: string): Rec<T> | undefined
  /** what the firms among them are called: the same list until one changes */
  firms?(call: ReadCall): readonly string[]
  /** what stands behind others that fit as well */
  last?: Where<T>
  /** the column with its day: the nearest comes first, where others would show the newest */
  day?: keyof T & string
  /** how a record that was found shows */
  hit(call: ReadCall, record: Rec<T>): SearchHit
  /** what else it tells where somebody shared it */
  fields?(call: ReadCall, record: Rec<T>): CardField[]
}

export interface NotifyEvent {
  label: string
  /** who hears of it: everybody but guests where nothing is said */
  may?: Role | Right
  /** for what depends on more than a role */
  concerns?(call: ReadCall): boolean
  /** whether it is also mailed to those who chose nothing, where that differs from its kind */
  email?: boolean
}

interface UndoKind {
  /** what undoing does as things stand, and whether the caller may; refuses those who may not see the record */
  plan(call: ReadCall, id: string): Omit<UndoPlan, 'waiting'> & { area: string }
  /** what only people know, and what undoing it does follows from: a question for yes or no */
  asks?(call: ReadCall, id: string): string | undefined
  /** what takes long of it, such as thousands of records that are written ahead */
  prepare?(call: ReadCall, id: string): Promise<void>
  run(call: ChangeCall, id: string, reason: string, yes?: boolean): void
}

/** All modules together, as the kernel asks them. */
export class ModuleSet {
  readonly methods: Map<string, Method>
  readonly streams: Set<string>
  readonly kinds: Kind[]
  readonly jobs: Map<string, Job>
  readonly proven: Map<string, SeenKind>
  readonly meetings: Map<string, Meeting>
  readonly publicPages: Map<string, PublicPage>
  readonly pageForms: Map<string, MethodName>
  readonly incoming: Map<string, MethodName>
  readonly feeds: Map<string, MethodName>
  readonly standards: Map<string, string>
  readonly comesBack: Map<string, (origin: string, query: URLSearchParams) => string>
  readonly cellQuestions: Map<string, CellQuestion>
  readonly reports: Map<string, string>
  readonly erases: Map<string, (call: ChangeCall, id: string) => void>
  readonly undo: Map<string, UndoKind>
  readonly waits: Map<WaitingSort, Waits>
  readonly fieldBearers: Map<string, FieldBearer>
  /** names of the kinds that a company's outline follows from */
  readonly outlined: string[]
  readonly search: SearchSource[]
  readonly skills: Skill[]
  readonly members: Members
  readonly hire: Module['hire']
  readonly onboarded: Module['onboarded']
  readonly stillClosed: Module['stillClosed']
  readonly site: ShowSite | undefined

  constructor(readonly list: Module[]) {
    const gather = <Part>(partOf: (module: Module) => Partial<Record<string, Part>> | undefined) =>
      new Map(list.flatMap(module => Object.entries(partOf(module) ?? {}) as [string, Part][]))
    this.methods = new Map(list.flatMap(module => Object.entries({ ...module.methods, ...module.streams })))
    this.streams = new Set(list.flatMap(module => Object.keys(module.streams ?? {})))
    this.kinds = list.flatMap(module => module.kinds ?? [])
    this.jobs = new Map(list.flatMap(module => module.jobs ?? []).map(job => [job.name, job]))
    this.proven = gather(module => module.proven)
    this.meetings = gather(module => module.meetings)
    this.publicPages = gather(module => module.publicPages)
    this.pageForms = gather(module => module.pageForms)
    this.standards = gather(module => module.standards)
    this.comesBack = gather(module => module.comesBack)
    this.incoming = gather(module => module.incoming)
    this.feeds = gather(module => module.feeds)
    this.cellQuestions = new Map(
      list.flatMap(module => module.cellQuestions ?? []).map(question => [question.name, question]),
    )
    this.reports = gather(module => module.reports)
    this.erases = gather(module => module.erases)
    this.undo = gather(module => module.undo)
    this.waits = gather(module => module.waits) as Map<WaitingSort, Waits>
    this.fieldBearers = gather(module => module.bearsFields)
    this.onboarded = list.find(module => module.onboarded)?.onboarded
    this.hire = list.find(module => module.hire)?.hire
    this.stillClosed = list.find(module => module.stillClosed)?.stillClosed
    this.outlined = list.flatMap(module => module.outline?.of ?? []).map(({ name }) => name)
    this.search = list.flatMap(module => module.search ?? [])
    this.skills = list
      .flatMap(module => module.skills ?? [])
      .map(skill => ({ ...skill, changes: skill.changes ?? this.methods.get(skill.by)?.kind !== 'read' }))
    const members = list.find(module => module.members)?.members
    if (!members) throw new Error('No module offers the members of a company')
    this.members = members
    this.site = list.find(module => module.site)?.site
  }

  listeners<Name extends EventName>(event: Name) {
    return this.list.flatMap(module => module.on?.[event] ?? []) as ((
      call: ChangeCall,
      news: Events[Name],
    ) => void)[]
  }
}
