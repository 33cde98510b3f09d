import type { ChangeCall } from './call'
import type { Caller } from './caller'
import type { News } from './news'
import type { Office } from './office'
import { noteOutlines } from './outlines'
import { inTransaction } from './perform'
import { findPrivateKey, type PrivateKey, takePrivateKey } from './private-keys'
import { refuse } from './refusal'

/** Where a request came from. */
export interface Sender {
  ip: string
  device: string
}

/** What somebody holds who isn't signed in. It opens one thing, once. */
interface OneTimeKey {
  purpose: string
  key: string
  /** what whoever comes with one that doesn't work any more is told */
  ended: string
}

/** A call from outside any company: signing in or up, or going from one company to another. */
export class OuterCall {
  readonly news: News[] = []

  constructor(
    readonly office: Office,
    readonly now: Date,
    readonly sender: Sender,
    /** the session beside the call, if there is one */
    readonly token: string,
  ) {}

  createCompany<T>(work: (call: ChangeCall) => T): T {
    const { accounts, companies } = this.office
    const number = accounts.addCompany()
    companies.create(number)
    const answer = this.enter(number, work)
    // whoever approves it finds it at once
    noteOutlines(this.office, { companies: [number], now: this.now.getTime() })
    return answer
  }

  /** Steps into a company to change something there. */
  enter<T>(number: number, work: (call: ChangeCall) => T, caller: Caller = { way: 'clock' }): T {
    const company = this.office.companies.need(number)
    const { answer, news } = inTransaction(
      { company, caller: () => caller, now: this.now },
      this.office,
      'sign-in',
      work,
    )
    this.news.push(news)
    return answer
  }

  /** Whoever only guesses a key changes nothing: all who save there would wait for that. */
  enterWith<Data, T>(
    number: number,
    { purpose, key, ended }: OneTimeKey,
    work: (call: ChangeCall, found: PrivateKey<Data>) => T,
  ): T {
    const company = this.office.companies.need(number)
    if (!findPrivateKey({ company, now: this.now }, purpose, key)) refuse(ended, 'expired')
    return this.enter(number, inside =>
      work(inside, takePrivateKey<Data>(inside, purpose, key) ?? refuse(ended, 'expired')),
    )
  }
}
