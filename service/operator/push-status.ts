/*
 * Gathers how push messages fare, for operators: one function sums up all companies from their
 * account outlines, the other opens a single company and lists its people with their devices. The
 * summary works on the outlines alone, while the list by person needs a read call made for that
 * company. Both only read.
 */
import type { PushCompanyReach, PushStatus } from '../../model/operator/methods'
import { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import type { OuterCall } from '../kernel/outer-call'
import { devicesByPerson } from '../notify'
import { everyone } from '../people'
import { companyNumber } from './companies'

/** Whether messages can leave, and whom they reach in each company. */
export function pushStatus({ office }: OuterCall): PushStatus {
  const companies = office.accounts.outlines()
  const failing = new Map<string, PushStatus['failing'][number]>()
  // Companies can share a failure code, so their counts add up under it: 3 in one and 2 in another
  // give n 5. The reason, the fix and whose fault it is come from the company looked at last.
  for (const { code, count, why, fix, isOurs } of companies.flatMap(({ devices }) => devices.failing))
    failing.set(code, { ...{ code, why, fix }, operator: isOurs, n: (failing.get(code)?.n ?? 0) + count })
  const sumOf = (key: 'waiting' | 'retrying') => companies.reduce((sum, { devices }) => sum + devices[key], 0)
  // Companies where nothing waits have an empty `oldest`. Left in, it would sort before every real
  // moment and hide the oldest one.
  const waiting = companies.map(({ devices }) => devices.oldest).filter(Boolean)
  return {
    // the keys for browsers are made where none are set
    server: { phones: Boolean(office.settings.firebase), browsers: true },
    outbox: { waiting: sumOf('waiting'), retrying: sumOf('retrying'), oldest: waiting.sort()[0] ?? '' },
    failing: [...failing.values()].sort((one, other) => other.n - one.n),
    companies: companies.map(({ number, name, people, active = people, devices }) => ({
      id: String(number),
      name,
      people: active,
      reached: devices.reached,
      android: devices.android,
      ios: devices.ios,
      web: devices.web,
      failing: devices.failing.reduce((sum, { count }) => sum + count, 0),
      lastOk: devices.lastOk,
    })),
  }
}

/** Whom messages reach in one company, person by person. */
export function pushReach({ office, now }: OuterCall, id: string): PushCompanyReach {
  const call = new ReadCall(office.companies.need(companyNumber(office, id)), office, now)
  const devices = devicesByPerson(call)
  return {
    company: { name: companyDetails(call).name },
    people: everyone(call)
      .list.filter(({ signIn }) => signIn)
      .map(({ id, name, jobTitle, role }) => ({
        id,
        name,
        title: jobTitle,
        role,
        devices: devices.get(id) ?? [],
      })),
  }
}
