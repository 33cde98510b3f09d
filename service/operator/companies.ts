import type { CompanyOutline } from '../../model/operator/company-outline'
import type { OpsCompany } from '../../model/operator/methods'
import type { Office } from '../kernel/office'
import type { OuterCall } from '../kernel/outer-call'
import { refuse, refuseUnready } from '../kernel/refusal'
import { operatorOf } from './operator-of'

type Listed = CompanyOutline & { number: number }

/** All companies, newest first, as they were a minute ago at most. */
export function listCompanies(office: Office): OpsCompany[] {
  const listed = office.accounts.outlines()
  const own = ownCompany(office, listed)
  return listed.map(company => asOperatorsSee(company, own))
}

function asOperatorsSee(company: Listed, own: number | undefined): OpsCompany {
  const { number, name, state, owners, created, lastSeen, people, verified, activated } = company
  return {
    id: String(number),
    name,
    status: state,
    state,
    own: number === own,
    ownerEmail: owners[0]?.email ?? '',
    owners: owners.map(({ name }) => name).join(', '),
    created,
    lastSeen,
    people,
    verified,
    activated,
  }
}

/** That of those who run VexoKX: the oldest with an operator among its owners. They can't lock themselves out. */
const ownCompany = ({ settings }: Office, listed: Listed[]) =>
  listed.findLast(({ operators = [] }) => operators.some(email => settings.operators.includes(email)))?.number

/** Nor is the one locked where whoever calls is signed in just now. */
export const isOwnCompany = (call: OuterCall, number: number) =>
  operatorOf(call).company === number || ownCompany(call.office, call.office.accounts.outlines()) === number

export function companyNumber(office: Office, id: string) {
  const number = Number(id)
  if (office.companies.isUnready(number)) refuseUnready()
  if (office.companies.isMissing(number))
    refuse(
      "This company's folder is missing. Bring it back from a copy and restart VexoKX, or delete the company.",
      'notfound',
    )
  // one that was deleted may still be open here
  return office.accounts.lists(number) && office.companies.get(number)
    ? number
    : refuse('This company is no longer here.', 'notfound')
}
