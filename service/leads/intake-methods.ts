/*
 * Declares the methods through which leads come in from outside: the owner's settings for the
 * website form, the form's own sending, and the status of the connections. Arguments are checked
 * here, and the work is left to the imported functions.
 */
import { z } from 'zod'
import type { IntakeMethods, WebsiteForm } from '../../model/leads/intake'
import { as, type ShapeOf, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { formConnection } from './connectors/forms'
import { lastEmails } from './emails/take-emails'
import { lookAtEnquiry, takeEnquiry } from './website-form/take-enquiry'
import { newFormAddress, saveWebsiteForm, websiteForm } from './website-form/website-form'

const may = { role: 'owner', module: 'leads' } as const

/**
 * Trims before it counts, so a heading of nothing but spaces fails min(1).
 */
const line = (longest: number) => z.string().trim().max(longest)
const FORM = z.object({
  on: z.boolean(),
  url: z.string(),
  title: line(80).min(1, 'Write a heading.'),
  intro: line(240),
  thanks: line(200).min(1, 'Write what people see after they send it.'),
  source: line(60),
  business: z.boolean(),
} satisfies ShapeOf<WebsiteForm>)

export const intakeMethods: MethodsOf<IntakeMethods> = {
  'leads.form.get': read({
    title: 'See the enquiry form for the website',
    may,
    takes: [],
    run: websiteForm,
  }),
  'leads.form.save': danger({
    title: 'Change the enquiry form for the website',
    may,
    takes: [as('form', FORM)],
    run: saveWebsiteForm,
  }),
  'leads.form.reset': danger({
    title: 'Give the enquiry form a new address',
    may,
    takes: [],
    // The address is replaced first and the form read afterwards, so the answer carries the new
    // one.
    run(call) {
      newFormAddress(call)
      return websiteForm(call)
    },
  }),
  'leads.form.send': change({
    title: 'Send an enquiry from the website',
    may: { link: 'enquiry-form' },
    takes: [text('key', 100), as('fields', z.record(z.string().max(40), z.string().max(4000)))],
    prepare: async (call, [key, fields]) => lookAtEnquiry(call, key, fields),
    unsaved: ({ again }) => again,
    // Works from what lookAtEnquiry found in prepare, which is why the raw fields go unused here.
    run: (call, key, _fields) => takeEnquiry(call, key, call.prepared),
  }),
  'leads.intake.status': read({
    title: 'See how leads come in',
    may,
    takes: [],
    run(call) {
      const { connected, lastRun, lastError } = formConnection(call)
      return { gmail: { lastRun: lastEmails(call) }, fbforms: { set: connected, lastRun, lastError } }
    },
  }),
}
