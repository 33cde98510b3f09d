import type { EventName, Events } from '../../model/events'
import type { Boot } from '../../model/shell/boot'
import type { StartItem } from '../../model/shell/methods'
import type { ChangeCall, ReadCall } from './call'
import type { Member } from './caller'
import type { Job } from './job'
import type { Method } from './method'
import type { SampleStep } from './sample'
import type { Kind } from './store/kind'

/** One part of the product on the service's side; `service/modules.ts` lists them all. */
export interface Module {
  name: string
  methods: Record<string, Method>
  /** methods with an address of their own, which answer with a list of events that travels as a stream */
  streams?: Record<string, Method>
  kinds?: Kind[]
  jobs?: Job[]
  /** what it does when something happened in another module, inside the same transaction */
  on?: { [Name in EventName]?: (call: ChangeCall, news: Events[Name]) => void }
  /** what it adds to the record with which the app starts */
  boot?(call: ReadCall): Partial<Boot>
  /** how many things wait for the caller, by page */
  badges?(call: ReadCall): Record<string, number>
  /** steps for the caller's Getting started list */
  firstSteps?(call: ReadCall): StartItem[]
  /** titles of the tables its screens export as PDF, by their kind */
  reports?: Record<string, string>
  /** its share of the sample company's past */
  sample?: SampleStep[]
  /** how the kernel finds the people of a company; one module offers it */
  members?: Members
}

export interface Members {
  get(call: ReadCall, id: string): Member | undefined
  byEmail(call: ReadCall, email: string): Member | undefined
  /** ids of the people meant by an id or a name */
  named(call: ReadCall, idOrName: string): string[]
}

/** All modules together, as the kernel asks them. */
export class ModuleSet {
  readonly methods: Map<string, Method>
  readonly streams: Set<string>
  readonly kinds: Kind[]
  readonly jobs: Map<string, Job>
  readonly reports: Map<string, string>
  readonly members: Members

  constructor(readonly list: Module[]) {
    this.methods = new Map(list.flatMap(module => Object.entries({ ...module.methods, ...module.streams })))
    this.streams = new Set(list.flatMap(module => Object.keys(module.streams ?? {})))
    this.kinds = list.flatMap(module => module.kinds ?? [])
    this.jobs = new Map(list.flatMap(module => module.jobs ?? []).map(job => [job.name, job]))
    this.reports = new Map(list.flatMap(module => Object.entries(module.reports ?? {})))
    const members = list.find(module => module.members)?.members
    if (!members) throw new Error('No module offers the members of a company')
    this.members = members
  }

  listeners<Name extends EventName>(event: Name) {
    return this.list.flatMap(module => module.on?.[event] ?? []) as ((
      call: ChangeCall,
      news: Events[Name],
    ) => void)[]
  }
}
