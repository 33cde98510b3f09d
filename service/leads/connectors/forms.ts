/*
 * Polls the lead forms of a Meta connection and hands leads not seen before to the lead intake.
 * Reading and writing are split: fetchForms asks the platform and changes no records, and
 * keepFormLeads stores its result within a change. The job readForms runs the two in that order
 * and queues itself again, so one connect keeps the chain going until a run finds no connection.
 * The ids in FormLeads let the time windows overlap widely without taking a lead in twice. The
 * connection's lastOk and runs decide how far back the next read looks.
 */
import { formatBdDateTime, wallTimeOf } from '../../../model/dates'
import type { ConnectorSyncAnswer, FormConnection, LeadFormsRun } from '../../../model/leads/connections'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Connections, connect, connectionTo, disconnect, noteRun } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { type Enquiry, takeIn } from '../work/take-in'
import { adPlatform, type FormLead, type LeadForm, PlatformFault } from './ad-platform'
import { tellOfFailure } from './tell-of-failure'

/** Leads that came from forms already, by the ids that the platform gave them. */
export const FormLeads = kind<{ lead: string }>('form_lead', { area: null })

/**
 * Overlap before the last success on an ordinary check: with lastOk at noon on 10 May, leads since
 * noon on 7 May are asked for.
 */
const LOOKBACK_HOURS = 72
const SWEEP_DAYS = 14
/** Meta has no older ones. */
const KEPT_DAYS = 90
const EVERY_MS = 5 * 60_000
const HOUR_MS = 60 * 60_000

export function formConnection(call: ReadCall): FormConnection {
  const known = connectionTo(call, 'metaLeads')
  return {
    ...{ connected: known !== undefined, lastError: known?.lastError ?? '' },
    ...{ page: known?.of.page ?? '', formIds: known?.of.formIds ?? '', renews: known?.of.renews === 'yes' },
    lastRun: known?.lastRun ?? '',
    failingSince: known?.failingSince ?? '',
    lastOk: known?.lastOk ?? '',
    ...{ runs: (known?.runs ?? []) as unknown as LeadFormsRun[] },
    ...{ lookbackHours: LOOKBACK_HOURS, sweepDays: SWEEP_DAYS },
  }
}

/**
 * Typed ids may be split by commas, spaces or line breaks, so "12, 34 56" is stored as "12, 34,
 * 56". fetchForms splits on exactly that comma and space, so the two must change together.
 */
export function connectForms(call: ChangeCall, typed: string, token: string) {
  const formIds = typed.split(/[,\s]+/).filter(Boolean)
  if (!formIds.length || formIds.some(id => !/^\d+$/.test(id)))
    refuse('Write the ids of the forms as Meta shows them: numbers, with commas between them.')
  // Taken before connect and written back after it, so that reading resumes from the last success
  // whatever connect does to the record.
  const { lastOk = '' } = connectionTo(call, 'metaLeads') ?? {}
  if (!connect(call, 'metaLeads', { formIds: formIds.join(', ') }, token)) refuse('Paste the token as well.')
  // what came while the last token was dead is still to be read
  call.records(Connections).change('metaLeads', { lastOk })
  call.later(readForms, null, { key: 'often' })
}

export const disconnectForms = (call: ChangeCall) => disconnect(call, 'metaLeads')

/**
 * What passes from reading to keeping. When error is filled, leads is empty, and page then says
 * nothing about the connection.
 */
interface FormsRead {
  leads: { lead: FormLead; form: Pick<LeadForm, 'name' | 'labels'> }[]
  page: string
  renews: boolean
  isSweep: boolean
  error: string
}

/** The last days of each form, or all since it last worked; once an hour two weeks more, as some show late. */
export async function fetchForms(call: ReadCall): Promise<FormsRead> {
  const { token, of, runs, lastOk } =
    connectionTo(call, 'metaLeads') ?? refuse('Connect Facebook lead forms first.')
  // The first match counts, so this relies on runs being listed newest first.
  const swept = runs.find(run => run.sweep && run.ok)?.at ?? ''
  // ISO times in UTC sort as text, and '' sorts before them all, so a connection without a good
  // sweep sweeps at once. At 12:00 a sweep from 11:00 or earlier is due again.
  const isSweep = swept <= new Date(call.now.getTime() - HOUR_MS).toISOString()
  // whoever disconnects before they connect anew misses nothing either: what came in already is known by its id
  const isBack = !lastOk && call.records(FormLeads).first({})
  // Three starts: the last success; 90 days ago if form leads exist but no success is known;
  // otherwise now. The window below is then taken off, so a first connect, which sweeps, reads 14
  // days back.
  const worked = lastOk ? Date.parse(lastOk) : call.now.getTime() - (isBack ? KEPT_DAYS * 24 * HOUR_MS : 0)
  const since = new Date(worked - (isSweep ? SWEEP_DAYS * 24 : LOOKBACK_HOURS) * HOUR_MS)
  const platform = adPlatform(call.office.settings.adPlatform, call.unseal(token))
  try {
    const { forms, renews } = await platform.forms()
    const asked = (of.formIds ?? '')
      .split(', ')
      .map(
        id =>
          forms.find(form => form.id === id) ??
          fail(`Form ${id} is on no page that this token opens. Check the number and the token’s pages.`),
      )
    // One form that fails rejects the whole read, so leads of the other forms are not kept from a
    // half-finished answer.
    const found = await Promise.all(
      asked.map(async form => {
        const leads = await platform.leadsOf(form, since)
        return leads.map(lead => ({ lead, form: { name: form.name, labels: form.labels } }))
      }),
    )
    const page = [...new Set(asked.map(form => form.page))].join(', ')
    return { leads: found.flat(), page, renews, isSweep, error: '' }
  } catch (fault) {
    // Faults of the platform become text that the card can show; anything else is thrown on and
    // reaches keepFormLeads in no form.
    if (!(fault instanceof PlatformFault)) throw fault
    return { leads: [], page: '', renews: of.renews === 'yes', isSweep, error: fault.message }
  }
}

const fail = (message: string): never => {
  throw new PlatformFault(message)
}

/** Takes in what is new, oldest first. */
export function keepFormLeads(call: ChangeCall, read: FormsRead): ConnectorSyncAnswer<FormConnection> {
  const { page, renews, isSweep, error } = read
  // Read before noteRun below, as the late count and the notice need the state from before this
  // run.
  const { lastOk = '', lastRun = '' } = connectionTo(call, 'metaLeads') ?? {}
  const counts = { added: 0, merged: 0, late: 0 }
  const oldestFirst = [...read.leads].sort((one, other) => timeOf(one.lead) - timeOf(other.lead))
  for (const { lead, form } of oldestFirst) {
    if (call.records(FormLeads).get(lead.id)) continue
    const { id, isNew } = takeIn(call, enquiryOf(lead, form))
    call.records(FormLeads).add({ id: lead.id, lead: id })
    counts[isNew ? 'added' : 'merged']++
    // Late means that an earlier check could have shown it, with one interval of slack: after a
    // success at 12:00, a lead made at 11:50 counts and one from 11:57 doesn't.
    if (lastOk && timeOf(lead) < Date.parse(lastOk) - EVERY_MS) counts.late++
  }
  const of: Record<string, string> = error ? {} : { page, renews: renews ? 'yes' : '' }
  // The sweep mark is what fetchForms looks for later to tell whether an hour has passed.
  noteRun(call, 'metaLeads', { ...counts, ...(isSweep && { sweep: true }), error }, of)
  tellOfFailure(call, 'metaLeads', {
    ...{ event: 'leads.forms', text: 'No leads come in from Facebook forms', runBefore: lastRun },
  })
  const came = [
    counts.added && `${plural(counts.added, 'new lead')} came in`,
    counts.merged && `${counts.merged} matched a lead in Leads`,
  ].filter(Boolean)
  return {
    status: formConnection(call),
    message: error || `${came.join(', ') || 'Nothing new since the last check'}.`,
  }
}

/**
 * Puts the colon into an offset such as "+0600", giving "+06:00", the form that Date.parse is
 * bound to understand.
 */
const timeOf = ({ created_time }: FormLead) => Date.parse(created_time.replace(/([+-]\d\d)(\d\d)$/, '$1:$2'))

/** Fixed questions are the contact itself; all others are what they answered. */
function enquiryOf(lead: FormLead, { name: adForm, labels }: Pick<LeadForm, 'name' | 'labels'>): Enquiry {
  const answers = Object.fromEntries(
    lead.field_data.map(({ name, values }) => [name, values.join(', ').trim()]),
  )
  const {
    full_name,
    first_name,
    last_name,
    phone_number = '',
    email = '',
    company_name = '',
    ...others
  } = answers
  // A question without a label is shown by its key, with "best_time" turned into "best time".
  const questions = Object.entries(others).map(([key, answer]) => [
    labels[key] ?? key.replaceAll('_', ' '),
    answer,
  ])
  return {
    name: full_name || [first_name, last_name].filter(Boolean).join(' ') || phone_number || email,
    ...{ phone: phone_number, email, biz: company_name, adForm },
    cameIn: formatBdDateTime(wallTimeOf(timeOf(lead))),
    cameFrom: lead.platform === 'ig' ? 'Instagram' : 'Facebook',
    profile: Object.fromEntries(questions),
  }
}

export const readForms = job<null, FormsRead | undefined>('leads.readForms', {
  prepare: async call => (connectionTo(call, 'metaLeads') ? fetchForms(call) : undefined),
  run(call) {
    // Checked again, as somebody may disconnect between prepare and run. Returning here queues
    // nothing, which ends the chain; a read with an error still gets its next turn.
    if (!call.prepared || !connectionTo(call, 'metaLeads')) return
    keepFormLeads(call, call.prepared)
    call.later(readForms, null, { at: new Date(call.now.getTime() + EVERY_MS), key: 'often' })
  },
})
