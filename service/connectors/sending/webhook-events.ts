/*
 * Lists the events that a webhook can send, each with a label, the module it belongs to, a
 * function that turns the news into flat facts, and a sample. The news carries ids, and each data
 * function but payroll's looks the records up through the call, so the facts show them as they
 * stand when it runs. personData and leadData give events about the same sort of record one shape,
 * and lead.won adds the sale to it. Saving a target checks the chosen ids against this list, the
 * overview offers its events by module, and a test sends one of the samples.
 */
import type { ConnectorModule } from '../../../model/connectors/overview'
import type { EventName, Events } from '../../../model/events'
import { addressOf } from '../../../model/people/person'
import { Tasks } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { Leads, Sales } from '../../leads'
import { everyone, People } from '../../people'

type Facts = Record<string, string | number>

interface WebhookEvent<Name extends EventName> {
  /** under this name it's sent as well */
  id: Name
  label: string
  module: ConnectorModule
  /** nothing where it's no news for anybody outside */
  data(call: ReadCall, news: Events[Name]): Facts | undefined
  /** what a test sends, so that other tools learn how the data looks */
  sample: Facts
}

/**
 * The news is typed never here, because functions that each take a different news share one list.
 * A caller has to bring the right news for the id itself, as this type no longer ties the two
 * together.
 */
type ListedEvent = Omit<WebhookEvent<EventName>, 'data'> & {
  data(call: ReadCall, news: never): Facts | undefined
}

/**
 * Gives back what it got and is here for the types: Name is inferred from id, so that data is
 * checked against the news of that very event before it's widened for the list.
 */
const event = <Name extends EventName>(one: WebhookEvent<Name>): ListedEvent => one

const RAHIMA = { name: 'Rahima Khatun', email: 'rahima@example.com', phone: '01711000000' }
const AT_WORK = { job_title: 'Sales executive', start_date: '2026-11-01' }

/** All that webhooks can send, in the order in which it's offered. */
export const WEBHOOK_EVENTS = [
  event({
    id: 'person.invited',
    label: 'Someone is invited to join',
    module: 'people',
    data: (call, { person }) => personData(call, person),
    sample: { id: 'p1', ...RAHIMA, ...AT_WORK },
  }),
  event({
    id: 'person.joined',
    label: 'Someone joins the company',
    module: 'people',
    data: (call, { person }) => personData(call, person),
    sample: { id: 'p1', ...RAHIMA, ...AT_WORK },
  }),
  event({
    id: 'person.left',
    label: 'Someone leaves the company',
    module: 'people',
    data: (call, { person }) => personData(call, person),
    sample: { id: 'p1', ...RAHIMA, ...AT_WORK },
  }),
  event({
    id: 'lead.added',
    label: 'A new lead comes in',
    module: 'leads',
    data: (call, { lead }) => leadData(call, lead),
    sample: { id: 'l1', ...RAHIMA, business: 'Padma Traders', source: 'Website' },
  }),
  event({
    id: 'lead.won',
    label: 'A lead becomes a customer',
    module: 'leads',
    // The news brings both ids: the lead gives the shared facts, the sale the plan, the day and
    // the seller, whose id is turned into a name.
    data(call, { lead, sale }) {
      const { plan, paidOn, seller } = call.records(Sales).need(sale)
      return { ...leadData(call, lead), plan, paid_on: paidOn, seller: everyone(call).nameOf(seller) }
    },
    sample: {
      ...{ id: 'l1', ...RAHIMA, business: 'Padma Traders', source: 'Website' },
      ...{ plan: 'Yearly', paid_on: '2026-11-01', seller: 'Nila Das' },
    },
  }),
  event({
    id: 'compliance.done',
    label: 'A compliance task is done',
    module: 'compliance',
    data(call, { task }) {
      const { t, due, doneOn } = call.records(Tasks).need(task)
      return { id: task, title: t, due, done_on: doneOn }
    },
    sample: { id: 't1', title: 'VAT return · Oct 2026', due: '2026-11-15', done_on: '2026-11-12' },
  }),
  event({
    id: 'payroll.approved',
    label: 'A month’s salaries are approved',
    module: 'payroll',
    data: (_call, { month }) => ({ month }),
    sample: { month: '2026-10' },
  }),
]

/**
 * Receivers read these keys, so a renamed one has to change in the samples too and breaks whoever
 * relies on it.
 */
function personData(call: ReadCall, id: string) {
  const person = call.records(People).need(id)
  const { name, phone, jobTitle, startDate, removed } = person
  const email = addressOf(person)
  // a duplicate or a trial that is taken off never worked here
  return removed?.notReal ? undefined : { id, name, email, phone, job_title: jobTitle, start_date: startDate }
}

function leadData(call: ReadCall, id: string) {
  const { name, phone, email, biz, cameFrom } = call.records(Leads).need(id)
  return { id, name, email, phone, business: biz, source: cameFrom }
}
