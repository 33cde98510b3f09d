/*
 * Writes a letter about somebody from a text of the contract library, with no one there to fill it
 * in by hand. ownLetter finds the text by name and returns a function that writes it once the
 * person and the facts of the decision are known. That function merges the values of company,
 * person, job and change, refuses if a field stays empty, and returns the paper with what it gives
 * away about pay and identity.
 */
import { CONTRACT_FIELD_LABELS } from '../../../model/hiring/contract-fields'
import { GAP_PATTERN } from '../../../model/hiring/contract-help'
import { contractBody, contractPaper } from '../../../model/hiring/contract-paper'
import { fieldKeysOf } from '../../../model/letters/field-values'
import type { LetterPerson } from '../../../model/letters/letter'
import { letterDate, moneyText } from '../../../model/letters/letter-texts'
import { namesPay } from '../../../model/letters/names-pay'
import { joinNames } from '../../../model/names'
import { withFieldNodes } from '../../../model/rich/merge-fields'
import { richDocToText } from '../../../model/rich/rich-doc-text'
import { takaInWords } from '../../../model/taka-words'
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { OwnLetter, OwnPaper } from '../../kernel/module'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { ownSignature } from '../../signing'
import { Contracts, type StoredContract } from './contracts'
import { type ContractValues, companyValues, payValues, personValues, sendingValues } from './fill'
import { contractBrand } from './preview'
import { signersOf } from './signers'

/** A text of the library that goes out by itself once something is decided about somebody: the newest named for that. */
export function ownLetter(call: ReadCall, name: string): OwnLetter | undefined {
  // Names are compared through normText, and archived texts don't count. Of several that match,
  // the last in the store's order is taken.
  const contract = call
    .records(Contracts)
    .find()
    .findLast(one => !one.archived && normText(one.name) === normText(name))
  // Nothing is filled in yet: write runs only when it is called with the person and what was told.
  // Without a matching text the result is undefined.
  return contract && { name: contract.name, write: (...about) => write(call, contract, ...about) }
}

function write(
  call: ReadCall,
  contract: Rec<StoredContract>,
  person: LetterPerson,
  told: Record<string, string>,
): OwnPaper {
  const { name, doc, layout } = contract
  // A text for which no signers are found is signed by whoever makes the call.
  const chosen = signersOf(call, contract)
  const signers = chosen.length ? chosen : [ownSignature(call)]
  // nobody reads it before it goes out: what is left to fill in by hand is missing as well
  const letter = withFieldNodes(withFieldNodes(doc), GAP_PATTERN)
  // Where two of these hold the same key, the later one wins. A field that none of them fills ends
  // up in missing.
  const { blocks: body, missing } = contractBody(letter, {
    ...companyValues(call),
    ...sendingValues(call, name, signers),
    ...detailsOf(call, person),
    ...presentJob(person, told),
    ...changeValues(told),
  })
  // Refuses before any paper is made, so a letter with gaps can't go out.
  if (missing.length)
    refuse(
      `This is still missing for ${person.name}: ${joinNames(missing)}. Change “${name}” in Hiring › Contracts before the next one, and send this letter from Documents.`,
    )
  const used = fieldKeysOf(letter)
  // Details of the person beyond their name, phone and email. A letter that uses
  // candidate.legalName and one other candidate key gets a list of one, and is private even if it
  // says nothing of pay.
  const identity = used.filter(key => key.startsWith('candidate.') && !KNOWN_TO_ALL.includes(key))
  // Looks at the fields and at the written words, as a text can speak of pay without using a field
  // for it.
  const tellsPay = used.some(key => PAY.test(key)) || namesPay(richDocToText(doc))
  return {
    paper: contractPaper({ name, body, layout, signers, ...contractBrand(call) }),
    signedBy: joinNames(signers.map(signer => signer.name)),
    tellsPay,
    isPrivate: tellsPay || identity.length > 0,
    discloses: identity.map(key => CONTRACT_FIELD_LABELS.get(key)).join(', '),
  }
}

const KNOWN_TO_ALL = ['candidate.legalName', 'candidate.phone', 'candidate.email']
/**
 * Tested against the keys of fields, in either case: 'change.grossSalary' and 'job.houseRent'
 * match, 'job.title' doesn't. It has no g flag, so test starts afresh for each key.
 */
const PAY = /salary|payScale|houseRent|medical|conveyance|allowance|increase/i

/** Whoever was here before anybody asked for their details goes by their name. */
function detailsOf(call: ReadCall, { id, name }: LetterPerson): ContractValues {
  // An empty legal name gives way to the person's name as well, which is why || is used and not
  // ??.
  const details = personValues(call, id)
  return { ...details, 'candidate.legalName': details['candidate.legalName'] || name }
}

/** Their job as it is before the change, with the pay that it brings. */
const presentJob = (person: LetterPerson, told: Record<string, string>): ContractValues => ({
  'job.title': person.title,
  'job.department': person.team || person.fn,
  'job.grade': told.level ?? '',
  'job.employmentClass': person.type.toLowerCase(),
  'job.reportsTo': person.manager ?? '',
  'job.startDate': letterDate(person.start),
  'job.workingHours': person.hours ?? '',
  ...payValues({
    basic: Number(told.basicSalary ?? 0),
    houseRent: Number(told.houseRent ?? 0),
    medical: Number(told.medicalAllowance ?? 0),
    conveyance: Number(told.conveyance ?? 0),
    other: Number(told.otherAllowance ?? 0),
  }),
})

/**
 * What the decision changes, under the keys that letters use for it. Facts that weren't told
 * become empty text. Title, date and gross salary appear twice, the second time under plain
 * labels, which serve the gaps that write turns into fields.
 */
function changeValues(told: Record<string, string>): ContractValues {
  const title = told.newPosition ?? ''
  const effective = letterDate(told.effective ?? '')
  const gross = moneyText(told.newSalary ?? '')
  return {
    'change.title': title,
    'change.grade': told.newLevel ?? '',
    'change.effective': effective,
    'change.grossSalary': gross,
    'change.grossSalaryWords': takaInWords(told.newSalary ?? ''),
    'change.basicSalary': moneyText(told.basicSalary ?? ''),
    'change.increase': moneyText(told.increase ?? ''),
    // what letters that Vexo wrote before there were these fields leave to be filled in
    'New position': title,
    'Day it begins': effective,
    'New gross salary': gross,
  }
}
