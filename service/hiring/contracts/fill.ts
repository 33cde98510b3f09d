/*
 * Works out the words that fill a contract's fields, as flat records keyed by dotted names such as
 * 'job.title'. The company, the sending, the job and the person are read by separate functions
 * with no key in common, so their records can be spread into one. Pay takes a path of its own: the
 * terms and the offer's pay lines are settled into one set of parts, and amounts, gross, words and
 * breakdown are all made from that set. What is unknown becomes an empty string, so that its key
 * is still there.
 */
import { todayBd } from '../../../model/dates'
import type { PayBand } from '../../../model/grades/grade-change'
import {
  CONTRACT_PAY_PARTS,
  type ContractTerms,
  contractPay,
  monthlyPay,
} from '../../../model/hiring/job-contract'
import { printedName, type Signer } from '../../../model/letters/letter'
import { letterDate, moneyText } from '../../../model/letters/letter-texts'
import { joinNames } from '../../../model/names'
import { addressOf } from '../../../model/people/person'
import type { IdentityKey } from '../../../model/people/profile-fields'
import { takaInWords } from '../../../model/taka-words'
import { lowerFirst, plural } from '../../../model/words'
import { offeredPay } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Rec } from '../../kernel/store/kind'
import { companyOnPaper } from '../../letters'
import { everyone, lockedFile, People } from '../../people'
import type { StoredJob } from '../jobs/jobs'
import { leadersOf } from '../jobs/leaders'

/** What stands in a contract for each of its fields; empty where nobody knows it. */
export type ContractValues = Record<string, string>

export function companyValues(call: ReadCall): ContractValues {
  const company = companyOnPaper(call)
  return {
    'company.legalName': printedName(company),
    'company.address': company.address,
    'company.registration': company.reg,
    'company.tin': company.tin,
    'company.bin': companyDetails(call).papers?.bin ?? '',
    'company.phone': company.phone,
    'company.email': company.email,
    'company.website': company.website,
  }
}

/** What a contract says of who signs it and when. */
export const sendingValues = (call: ReadCall, name: string, [signer]: Signer[]): ContractValues => ({
  'company.signatory': signer?.name ?? '',
  'company.signatoryTitle': signer?.title ?? '',
  'contract.name': name,
  'contract.date': letterDate(todayBd(call.now)),
})

type JobTerms = Pick<Rec<StoredJob>, 'id' | 'title' | 'location' | 'fn' | 'managerId' | 'settings'>

/**
 * What the terms say goes before what the job or the offer says. `||` makes an emptied term fall
 * back too: a location of '' in the terms gives the job's own. Working hours and notice have no
 * such fallback and stay empty.
 */
export function jobValues(
  call: ReadCall,
  { id, title, location, fn, managerId, settings }: JobTerms,
  { kind, terms = {}, start = '' }: { kind: string; terms?: ContractTerms | undefined; start?: string },
): ContractValues {
  const { nameOf } = everyone(call)
  const offered = offeredPay(call, id)
  const pay = contractPay(terms, offered?.pay?.lines)
  return {
    'job.title': title,
    'job.department': terms.department || fn,
    'job.grade': terms.grade || (offered?.grade ?? ''),
    'job.payScale': scaleText(offered?.band),
    'job.employmentClass': terms.employmentClass || usualClass(kind, terms),
    'job.reportsTo': joinNames(leadersOf(call, { settings, managerId }).map(nameOf)),
    'job.startDate': letterDate(start),
    'job.endDate': letterDate(terms.endDate ?? ''),
    'job.probation': terms.probationMonths ? plural(terms.probationMonths, 'month') : '',
    ...payValues(pay),
    'job.workingHours': terms.workingHours ?? '',
    'job.location': terms.location || location,
    'job.noticePeriod': terms.noticePeriod ?? '',
  }
}

/**
 * The gross is summed from the same parts that are printed, so the total and the breakdown can't
 * drift apart.
 */
export function payValues(pay: ContractTerms): ContractValues {
  const gross = monthlyPay(pay)
  // A missing sum counts as 0, and 0 is passed on as '', so that an allowance nobody gets isn't
  // written as a zero amount.
  const amount = (sum = 0) => moneyText(String(sum || ''))
  // Parts without an amount drop out: a basic of 20,000 and a house rent of 10,000 leave two parts
  // to join, with no mention of the rest.
  const parts = CONTRACT_PAY_PARTS.flatMap(({ key, label }) =>
    pay[key] ? `${lowerFirst(label)} ${amount(pay[key])}` : [],
  )
  return {
    'job.basicSalary': amount(pay.basic),
    'job.houseRent': amount(pay.houseRent),
    'job.medical': amount(pay.medical),
    'job.conveyance': amount(pay.conveyance),
    'job.otherAllowance': amount(pay.other),
    'job.grossSalary': amount(gross),
    'job.grossSalaryWords': takaInWords(String(gross || '')),
    'job.salaryBreakdown': joinNames(parts),
  }
}

/** "BDT 20,000 to BDT 40,000 gross a month" */
function scaleText(band?: PayBand | null) {
  // A band with one end gives that amount alone, without "to".
  const ends = [band?.min, band?.max].map(end => moneyText(String(end ?? ''))).filter(Boolean)
  return ends.length ? `${ends.join(' to ')} ${band?.basis} a month` : ''
}

const LASTING = ['appointment', 'permanent', 'probation', 'part-time']

/** Of the other kinds, only whoever writes the terms can tell. */
function usualClass(kind: string, { probationMonths }: ContractTerms) {
  if (!LASTING.includes(kind)) return ''
  // The months decide, not the kind: an 'appointment' with 6 months gives 'probationer', and
  // without any 'permanent'.
  return probationMonths ? 'probationer' : 'permanent'
}

/**
 * From the name in the contract to the key in the locked file. The date of birth is left out
 * because it has to be written as a letter date once it is opened.
 */
const SEALED: Record<string, IdentityKey> = {
  legalName: 'legalName',
  fatherName: 'father',
  motherName: 'mother',
  spouseName: 'spouse',
  nid: 'nid',
}

/** What somebody gave when they joined, for their own eyes and their signed contract. */
export function personValues(call: ReadCall, id: string): ContractValues {
  const person = call.records(People).need(id)
  const { phone, presentAddress, permanentAddress } = person
  const file = lockedFile(call, id)
  // Checked first, so that nothing is unsealed where the person left a detail out.
  const open = (key: IdentityKey) => (file[key] ? call.unseal(file[key]) : '')
  return {
    ...Object.fromEntries(Object.entries(SEALED).map(([name, key]) => [`candidate.${name}`, open(key)])),
    'candidate.dateOfBirth': letterDate(open('dateOfBirth')),
    'candidate.presentAddress': presentAddress,
    'candidate.permanentAddress': permanentAddress,
    'candidate.phone': phone,
    'candidate.email': addressOf(person),
  }
}
