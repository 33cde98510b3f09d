/*
 * Assembles the papers of one meeting or circulation. `documentSet` picks a builder by kind, and
 * `calls` and `minutes` leave out what doesn't belong to the stage. Past the call stage, the items
 * that passed add what follows from them, such as certified copies, letters and share
 * certificates. The code here settles keys, signers and layout, while most of the text comes from
 * the neighbouring modules. An item's position in the full list is handed along with it, because
 * numbers and certificates refer to that position.
 */
import type { CertificateLine } from '../book'
import type { FollowUpPaper } from '../decision'
import { hasAgreement } from '../decisions/officers'
import { holder } from '../decisions/wording'
import type { DecidedItem, PaperContext, PaperSpec } from '../event-paper'
import { paperSigner } from '../event-paper'
import { chairOrSigner } from '../people-phrases'
import { groupIN, TO_ANYBODY } from '../phrases'
import { boardMinutesText } from './board-minutes'
import { boardNoticeText } from './board-notice'
import { certifiedCopy } from './certified-copy'
import { circularText, circularTitle } from './circular'
import { directorChanges } from './director-changes'
import { formXiiText } from './form-xii'
import { generalMinutesText } from './general-minutes'
import { generalNoticeText } from './general-notice'
import { mdAgreementText } from './md-agreement'
import { itemContext, meetingName } from './meeting'
import { proxyFormText, shortNoticeConsentText } from './members-papers'
import { needsEveryMember, resolutionNo } from './numbering'
import { byOrderSigner, certifiers, chairOf, chairSignature, directorSigner, formXiiSigner } from './signers'

/** Every paper of a meeting or circulation: what calls it, and once it is decided what records it and follows from it. */
export function documentSet(context: PaperContext): PaperSpec[] {
  const { kind, stage, items } = context
  const isDecided = stage !== 'call'
  // Any kind other than board or circular is treated as a members' meeting.
  const own =
    kind === 'board' ? boardPapers(context) : kind === 'circular' ? circulars(context) : memberPapers(context)
  if (!isDecided) return own
  // The index is taken before deferred items drop out. If the second of three is deferred, the
  // third keeps index 2, which `resolutionNo` and the match on `line.item` below rely on;
  // filtering first would shift it to 1. An unset `passed` counts as passed.
  const passed = items.flatMap((item, index) => (item.passed === false ? [] : { item, index }))
  // Form XII appears at most once and covers the changes of all the items together, whereas the
  // last group runs item by item, so that a resolution's copy, letters and certificates stay next
  // to each other. A copy is made if the item's spec asks for an extract or the resolution is
  // special.
  return [
    ...own,
    ...passed
      .filter(({ item }) => item.key === 'md-appoint' && hasAgreement(item.answers))
      .map(({ item }) => agreement(context, item)),
    ...(directorChanges(context).length ? [formXii(context)] : []),
    ...passed.flatMap(({ item, index }) => [
      ...(item.spec.extract || item.special ? [copyOf(context, item, index)] : []),
      ...followUps(context, item, index),
      ...context.certs.filter(line => line.item === index).map(line => certificate(context, line)),
    ]),
  ]
}

function boardPapers(context: PaperContext): PaperSpec[] {
  // The notice is left out at stage "record" and the minutes at stage "call"; at a stage that is
  // neither, both are in the list.
  return [
    ...calls(context, {
      key: 'notice',
      kind: 'notice',
      title: `Notice of the ${meetingName(context)}`,
      on: true,
      why: 'Written notice to every director (Act s.95), 7 days ahead with the agenda and draft resolutions (BSS-1).',
      text: boardNoticeText(context),
      layout: { sign: { kind: 'order', ...byOrderSigner(context.C) }, dateLabel: 'Date of notice' },
    }),
    ...minutes(
      context,
      boardMinutesText,
      'Signed by the Chairman, the minutes are evidence of what was decided (Act s.89).',
    ),
  ]
}

/** One that was sent out before isn't sent again when it is recorded. */
const circulars = (context: PaperContext): PaperSpec[] =>
  calls(context, {
    key: 'circular',
    kind: 'circular',
    title: circularTitle(context),
    on: true,
    why:
      context.stage === 'call'
        ? 'Sent to every director with the return date and signature quorum (BSS-6).'
        : "The circulated resolution with each director's response (BSS-6).",
    text: circularText(context),
    layout: {
      sign: {
        kind: 'directors',
        people: context.C.directors.map(person => directorSigner(context.C, person)),
      },
    },
  })

function memberPapers(context: PaperContext): PaperSpec[] {
  // The consent is listed even when the notice isn't short, but with `on` false, so it can be told
  // apart from the papers that are needed. Each member signs it with their number of shares, since
  // consent may be counted by votes.
  const { C, m, kind } = context
  return [
    ...calls(
      context,
      {
        key: 'notice',
        kind: 'notice',
        title: `Notice of the ${meetingName(context)}`,
        on: true,
        why: "21 clear days' notice to every member (Act s.85, as amended in 2020).",
        text: generalNoticeText(context),
        layout: { sign: { kind: 'order', ...byOrderSigner(C) }, dateLabel: 'Date of notice' },
      },
      {
        key: 'proxy',
        kind: 'proxy',
        title: 'Proxy form',
        on: true,
        why: 'Sent with the notice; stamped Tk 100 (Stamp Act, Art. 51).',
        text: proxyFormText(context),
        layout: { sign: { kind: 'none' } },
      },
      {
        key: 'consent',
        kind: 'consent',
        title: 'Consent to short notice',
        on: Boolean(m.shortNotice),
        why: `Needed if held on less than 21 days' notice: ${whoConsents(kind, context)}`,
        text: shortNoticeConsentText(context),
        layout: {
          sign: {
            kind: 'directors',
            label: 'Signed in consent by the members',
            people: C.members.map(person => paperSigner(person, `${groupIN(C.holding(person.id))} shares`)),
          },
        },
      },
    ),
    ...minutes(context, generalMinutesText, 'Members may inspect general meeting minutes (Act s.89(4)).'),
  ]
}

function whoConsents(kind: PaperContext['kind'], context: PaperContext) {
  // The annual meeting is decided by its kind alone, before the resolutions are looked at. For
  // other meetings `needsEveryMember` chooses, as it does for the wording of the notice's own note
  // on short notice.
  if (kind === 'agm') return 'every member signs.'
  return needsEveryMember(context)
    ? 'every member signs (a special resolution needs all of them, s.87(2)).'
    : 'members with 95% of the votes sign.'
}

/** What goes out beforehand, and is kept for the record where all is done at once. */
const calls = ({ stage }: PaperContext, ...papers: PaperSpec[]) => (stage === 'record' ? [] : papers)

/**
 * Takes the function that writes the text, not the text, so nothing is composed while the meeting
 * is still being called. `calls` differs: its papers are complete before the stage is tested.
 */
const minutes = (context: PaperContext, text: (context: PaperContext) => string, why: string): PaperSpec[] =>
  context.stage === 'call'
    ? []
    : [
        {
          key: 'minutes',
          kind: 'minutes',
          title: `Minutes of the ${meetingName(context)}`,
          on: true,
          why,
          text: text(context),
          layout: { sign: chairSignature(context), initials: true },
        },
      ]

function agreement(context: PaperContext, item: DecidedItem): PaperSpec {
  const { C } = context
  // May be undefined if the book doesn't know the holder; the title then ends without a name.
  const appointee = C.byId.get(holder(item.answers))
  const chair = chairOf(context)
  // Two different roles meet here. The company's signature comes from `chairOrSigner`, given the
  // appointee's id, the same choice that the agreement's text makes for whom the company acts
  // through, so the two must change together. The initials belong to whoever chaired this meeting,
  // and are left out if that chair has no `personId`.
  return {
    key: `agreement-${item.uid}`,
    kind: 'letter',
    category: 'legal',
    title: `Managing Director's agreement: ${appointee?.name ?? ''}`,
    on: true,
    why: 'The agreement the resolution approves, initialled by the Chair for identification and signed by both sides.',
    text: mdAgreementText(context, item),
    layout: {
      sign: {
        kind: 'directors',
        label: 'Signed',
        people: [
          paperSigner(C.byId.get(chairOrSigner(C, appointee?.id)), `For and on behalf of ${C.legal}`),
          paperSigner(appointee, 'Managing Director'),
        ],
      },
      ...(chair?.personId && { initials: directorSigner(C, chair) }),
    },
  }
}

/**
 * Assumes that there is at least one change; `documentSet` tests this before the call, as the form
 * would otherwise have an empty list.
 */
const formXii = (context: PaperContext): PaperSpec => ({
  key: 'form-xii',
  kind: 'application',
  title: 'Form XII: changes in directors',
  on: true,
  why: 'Particulars for RJSC within 14 days (Act s.115(2)), filled from the company book.',
  text: formXiiText(context),
  layout: { sign: { kind: 'letter', ...formXiiSigner(context) }, closing: 'Signed for the company,' },
})

/**
 * A number already stored on the item wins over the one worked out from its position. The key and
 * the reason are added here because `certifiedCopy` leaves them out, and the uid keeps the copies
 * of two resolutions apart.
 */
const copyOf = (context: PaperContext, item: DecidedItem, index: number): PaperSpec => ({
  ...certifiedCopy(context, item, item.no || resolutionNo(context, index), certifiersOf(context)),
  key: `extract-${item.uid}`,
  why: item.special ? 'Filed with RJSC with Form VIII.' : 'For the bank or the authority that asks for it.',
})

/**
 * A spec may have no `follow`, or one that returns nothing; both give an empty list.
 */
const followUps = (context: PaperContext, item: DecidedItem, index: number) =>
  (item.spec.follow?.(item.answers, context.C, itemContext(context, index)) ?? []).map(paper =>
    followUp(context, paper, item),
  )

/**
 * Put before a signer's id to say that the person signs for themselves and not for the company.
 */
const APPOINTEE = 'appointee:'

function followUp({ C }: PaperContext, paper: FollowUpPaper, item: DecidedItem): PaperSpec {
  const { to, subject, body, signerId, enclosures } = paper.letter
  // With "appointee:p7" this is true and the book is asked for "p7"; an id without the prefix
  // passes through `replace` unchanged. An id that the book doesn't know falls back to the
  // company's usual signer.
  const isTheirs = signerId.startsWith(APPOINTEE)
  const signer = C.byId.get(signerId.replace(APPOINTEE, '')) ?? C.signer
  const title = (signer && C.designation(signer.id)) || 'Authorised Signatory'
  // The salutation needs both a company signer and a named addressee, but the closing needs only
  // the company signer. A company paper addressed to anybody therefore closes with "Yours
  // faithfully," and has no "Dear Sir/Madam,".
  const isLetter = !isTheirs && to[0] !== TO_ANYBODY
  // One item can have several follow-ups, and two items can have the same one, so the key needs
  // both the paper's key and the item's uid.
  return {
    key: `${paper.key}-${item.uid}`,
    kind: paper.kind,
    category: paper.category,
    title: paper.title,
    on: true,
    why: paper.kind === 'allotment' ? 'Tells the allottee their shares and certificate.' : 'Ready to send.',
    text: body,
    layout: {
      sign: isTheirs
        ? { kind: 'person', ...paperSigner(signer, '') }
        : { kind: 'letter', ...paperSigner(signer, title) },
      to,
      subject,
      enclosures,
      ...(isLetter && { salutation: 'Dear Sir/Madam,' }),
      ...(!isTheirs && { closing: 'Yours faithfully,' }),
    },
  }
}

/**
 * The text stays empty: what is particular to a certificate is in its key, its title and its
 * layout for signing. The certificate number alone makes the key, so it has to be unique within
 * the set.
 */
const certificate = (context: PaperContext, { certNo, holderId }: CertificateLine): PaperSpec => ({
  key: `cert-${certNo}`,
  kind: 'certificate',
  title: `Share certificate no. ${certNo}: ${context.C.name(holderId)}`,
  on: true,
  why: 'Within 90 days (Act s.158); Tk 50 stamp duty on each (Stamp Act, Art. 19).',
  text: '',
  layout: { sign: { kind: 'certificate', people: certifiersOf(context) } },
})

function certifiersOf(context: PaperContext) {
  // Picks the directors who are gone by the day of the event. For an event on 2025-03-10, someone
  // leaving that same day is in the list, and someone leaving on 2025-04-01 isn't. The days are
  // compared as text, which follows the calendar as long as both are written year first with
  // padded months and days.
  const left = directorChanges(context).filter(({ comes, day }) => !comes && day <= context.date)
  return certifiers(
    context.C,
    left.map(({ person }) => person.id),
  )
}
