import { z } from 'zod'
import { latinDigits } from '../../model/bangla-digits'
import { withoutKeys } from '../../model/outside-links'
import { companyOf, hashOf } from './ids'
import type { Office } from './office'
import { findSession } from './sessions'

const KEPT_FOR = 30 * 86_400_000
/**
 * How many rows, of five kilobytes at most, are kept of strangers and of each company, and how many faults of each person:
 * anybody may report, from as many addresses as they like, and found a company for it.
 */
const MOST = { ofStrangers: 5_000, ofCompany: 1_500, ofPerson: 50 }
/** One fault gets a tenth of the rows that are left, so that what a whole company has met leaves room for the next. */
const SHARE = 10

const upTo = (longest: number) =>
  z
    .string()
    .catch('')
    .transform(text => text.slice(0, longest))

const REPORT = z.object({
  t: upTo(200),
  kind: upTo(20),
  msg: upTo(500),
  stack: upTo(4000),
  page: upTo(80),
  build: upTo(80),
  platform: upTo(20),
  ua: upTo(300),
})

/** Keeps a fault that a page of the app reported, for the operator: one row a day for each person who had it. */
export function noteClientError(
  office: Office,
  { body, ip, now }: { body: unknown; ip: string; now: number },
) {
  const { t, kind, msg, stack, page, build, platform, ua } = REPORT.parse(body)
  const reporter = reporterOf(office, t, new Date(now))
  // strangers at one address take nothing from those who are known there
  const from = reporter.company ? `${reporter.company} ${reporter.person}` : ip
  if (!office.accounts.allows(`client errors ${from}`, 60, { minutes: 60 }, new Date(now))) return
  const { db } = office.accounts
  const at = new Date(now).toISOString()
  const report = {
    ...{ kind: withoutSecrets(kind), msg: withoutPrivate(msg), stack: withoutPrivate(stack) },
    ...{ page: withoutPrivate(page), build: withoutSecrets(build), platform: withoutSecrets(platform) },
    ua: withoutSecrets(ua),
  }
  const row = {
    ...report,
    ...reporter,
    fault: hashOf(`${report.kind} ${report.msg}`),
    day: at.slice(0, 10),
    at,
  }
  const most = reporter.company ? MOST : { ofCompany: MOST.ofStrangers, ofPerson: MOST.ofStrangers }
  const keep = ({ ofCompany, ofPerson }: Omit<typeof MOST, 'ofStrangers'>) =>
    db.run(
      `INSERT INTO client_error
       SELECT @fault, @day, @company, @person, @kind, @msg, @stack, @page, @build, @platform, @ua, @at, @at, 1
       WHERE (SELECT COUNT(*) + @share * TOTAL(fault = @fault) FROM client_error WHERE company = @company) < @ofCompany
         AND (SELECT COUNT(DISTINCT fault) FROM client_error
              WHERE company = @company AND person = @person AND fault <> @fault) < @ofPerson
       ON CONFLICT DO UPDATE SET count = count + 1, last = excluded.last`,
      { ...row, share: SHARE, ofCompany, ofPerson },
    ).changes
  // what has no row of its own any more counts in one that the fault has there
  const countAlong = () =>
    db.run(
      `UPDATE client_error SET count = count + 1, last = @at WHERE rowid = (
         SELECT rowid FROM client_error WHERE company = @company AND fault = @fault
         ORDER BY person = @person DESC, last DESC LIMIT 1)`,
      row,
    ).changes
  // a new fault takes the place of the one that they had least often, and longest ago
  const makeRoom = () =>
    db.run(
      `DELETE FROM client_error WHERE rowid = (
         SELECT rowid FROM client_error WHERE company = @company AND person = @person ORDER BY count, last LIMIT 1)`,
      row,
    ).changes
  if (!keep(most) && !countAlong() && makeRoom()) keep({ ofCompany: Infinity, ofPerson: Infinity })
  db.run('DELETE FROM client_error WHERE last < ?', new Date(now - KEPT_FOR).toISOString())
}

function reporterOf({ companies }: Office, token: string, now: Date) {
  const company = companies.get(companyOf(token) ?? 0)
  const session = company && findSession({ company, now }, token)
  return session ? { company: company.number, person: session.person } : { company: 0, person: '' }
}

/** Texts of faults may quote what somebody typed: addresses, phone and identity numbers, and keys are taken out. */
const withoutPrivate = (text: string) =>
  withoutSecrets(latinDigits(text))
    // as people write phone numbers; a colon stands between a line of code and its column
    .replace(/\+?\(?\d(?:(?:[ \u00a0.()/–-]|%20){0,3}\d){8,}/g, '(number)')
    // of passports
    .replace(/\b(?:[A-Z]{1,2}[ -]?|[a-z]{1,2})\d{7,8}\b/g, '(number)')

/** Versions of browsers are numbers as well. */
const withoutSecrets = (text: string) =>
  withoutKeys(text)
    .replace(/[\w.+-]+(?:@|%40)[\w-]+(\.[\w-]+)+/gi, '(email)')
    .replace(/\b[\w-]{24,}\b/g, word => (/\d/.test(word) && /[a-z]/i.test(word) ? '(key)' : word))
