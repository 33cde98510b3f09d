/*
 * Gathers what somebody needs to write letters, in two read-only answers: the templates, fields
 * and numbering style on one side, the people, signatures and company paper on the other. Both
 * check that the caller writes letters before they read anything. What depends on rights is
 * settled here as well, so the client gets flags and finished texts and needn't work them out.
 */
import { todayBd } from '../../model/dates'
import type { LetterAudience, LetterLibrary } from '../../model/letters/letter'
import { referenceText } from '../../model/letters/reference'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { staffIds } from '../kernel/staff-ids'
import type { Rec } from '../kernel/store/kind'
import { departmentNames, everyone } from '../people'
import { ownSignature } from '../signing'
import { hoursInWords } from '../time'
import { companyOnPaper } from './brand/company-on-paper'
import { shownLetterhead } from './brand/letterheads'
import { sealState } from './brand/seal'
import { signatories } from './brand/signatories'
import { LETTER_FIELDS } from './fields'
import { addressees, checkWritesLetters, isLetterAdmin, privateRights } from './rights'
import { letterSettings } from './settings'
import { SHELVES } from './templates/built-in'
import { letterTemplates } from './templates/templates'

/** All that letters are written from. */
export function letterLibrary(call: ReadCall): LetterLibrary {
  checkWritesLetters(call)
  // The reference example is made without a number, so it ends in an ellipsis, as in
  // MEGHNA/NOC/2026/…, and uses none up.
  const { refStyle, verify } = letterSettings(call)
  const isAdmin = isLetterAdmin(call)
  return {
    templates: letterTemplates(call),
    groups: SHELVES.map(({ id, label }) => ({ id, label })),
    fields: LETTER_FIELDS,
    refExample: referenceText(refStyle, { code: 'NOC', day: todayBd(call.now) }),
    refStyle,
    verify,
    ...sealState(call),
    canEdit: isAdmin,
    canSeal: isAdmin,
    canPrivate: privateRights(call),
  }
}

/** Whom the caller may write to, and whose paper and signatures letters carry. */
export function letterAudience(call: ReadCall): LetterAudience {
  checkWritesLetters(call)
  return audienceOf(call, addressees(call))
}

/**
 * Checks no right to write letters itself: whoever calls it does that first and passes only people
 * the caller may address.
 */
export function audienceOf(call: ReadCall, addressed: readonly Readonly<Rec<Person>>[]): LetterAudience {
  const isAdmin = isLetterAdmin(call)
  // The lookups are made once, before the loop over people. Managers come from everyone, since a
  // manager needn't be among those addressed.
  const { byId } = everyone(call)
  const departments = departmentNames(call)
  const hoursOf = hoursInWords(call)
  const staffId = staffIds(call)
  // The first department names the team, and the person's own team text stands in when there is
  // none or its name is empty. Only admins get the last day; for others the property is absent.
  const people = addressed.map(person => ({
    id: person.id,
    pid: staffId.get(person.id) ?? '',
    name: person.name,
    title: person.jobTitle,
    team: departments.get(person.departmentIds[0] ?? '') || person.team,
    fn: person.function,
    start: person.startDate,
    probationEnd: person.probationEnd,
    ...(isAdmin && person.lastDay && { lastDay: person.lastDay }),
    type: person.employmentType,
    gender: person.gender,
    manager: managerName(byId.get(person.managerId)),
    hours: hoursOf(person.id),
    isOffline: !person.signIn,
  }))
  // Teams come from the addressed people alone, with empty names dropped, doubles removed and the
  // rest sorted.
  return {
    people,
    signatories: signatories(call),
    signer: ownSignature(call),
    company: companyOnPaper(call),
    letterhead: shownLetterhead(call),
    canBrand: isAdmin,
    canSign: isAdmin,
    teams: [...new Set(people.map(({ team }) => team).filter(Boolean))].sort(),
  }
}

/** Nobody is told to report to somebody who left. */
const managerName = (manager?: Readonly<Person>) => (manager && manager.status !== 'Left' ? manager.name : '')
