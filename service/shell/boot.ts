import { bdMoment } from '../../model/dates'
import type { Boot } from '../../model/shell/boot'
import { announcementOn } from '../kernel/announcement'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { isOperator } from '../kernel/operators'
import { supportContact } from '../kernel/support-contact'
import { roleProfileOf } from '../people'
import { companiesOpenTo } from './memberships'

/** The record with which the app starts, put together from what each module knows of the caller. */
export function bootRecord(call: ReadCall): Boot {
  const { name, tz, modules, state } = companyDetails(call)
  const parts = call.modules.list.map(module => module.boot?.(call) ?? {})
  const company = {
    id: String(call.company.number),
    name,
    otherCompanies: otherCompanies(call),
    ...(call.office.settings.cells.size > 0 && { maybeElsewhere: true }),
    plan: {
      ...{ modules, state },
      ...(state !== 'active' && { writeTo: supportContact(call.office.settings) }),
    },
  }
  const common = {
    company,
    server: { tz, now: bdMoment(call.now), mails: Boolean(call.office.settings.smtp) },
    operator: isOperator(call),
    team: [],
  }
  const me = Object.assign({}, ...parts.map(part => part.me))
  return Object.assign(common, announced(call), viewing(call), ...parts, { me })
}

function announced(call: ReadCall): Pick<Boot, 'announcement'> {
  const announcement = announcementOn(call)
  return announcement ? { announcement } : {}
}

/** Of whoever is signed in, not of the person they view the app as. */
function otherCompanies(call: ReadCall) {
  if (!call.actor) return 0
  // the current one may be closed, and isn't among them then
  return companiesOpenTo(call, call.actor.email).filter(({ number }) => number !== call.company.number).length
}

function viewing(call: ReadCall): Pick<Boot, 'viewAs'> {
  const { caller } = call
  if (caller.way !== 'member' || !caller.viewer) return {}
  const { id, name, role } = caller.person
  const profile = roleProfileOf(call, id)?.name ?? ''
  return { viewAs: { name, profile, role, by: caller.viewer.name } }
}
