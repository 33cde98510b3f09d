/*
 * Describes the meetings that a company has to hold: the board's in each quarter, the first
 * general meeting and the yearly ones after it. Each entry joins a rule for its day, a test of
 * whether it concerns the company, and a guide in plain words. Some rules are fixed texts, others
 * are functions that work the day out from the answers of the setup. The two general meetings
 * share one guide and one test, so a change to either helper reaches both.
 */
import { isCompany } from '../../../model/compliance/setup'
import { monthsAfter } from '../../../model/dates'
import { endsInDecember } from './company-years'
import type { Obligation } from './obligation'
import { writeGuide } from './write-guide'

/**
 * The list is built while the module loads, and it already calls generalMeeting and names
 * hasMembers, which stand below it. That works because both are function declarations; as
 * constants they would not exist yet at this point.
 */
export const BOARD: Obligation[] = [
  {
    id: 'OB-012',
    t: 'Board meeting',
    cat: 'RJSC & board',
    auth: 'Board of directors',
    rep: 'Quarterly',
    rule: 'Q+0 Dlast',
    shift: 'Working day before',
    remind: '21, 10, 3, 0',
    law: 'Companies Act 1994 s.96',
    miss: 'A fine, and decisions that can be disputed.',
    // One person companies are included here, unlike in the two general meetings below: the notes
    // tell them to ask how many meetings they need.
    appliesTo: ({ type }) => isCompany(type),
    guide: writeGuide({
      summary:
        'The board meets at least once every three months, and four times a year. A short meeting counts as long as it is called, held and minuted properly.',
      before: [
        'A day on which enough directors can come',
        'What has to be decided',
        'The minutes of the last meeting',
      ],
      steps: [
        {
          t: 'Call the meeting',
          d: 'Company secretarial writes the notice with the agenda. Send it to every director at least seven days before.',
          doc: 'Notice of the board meeting',
        },
        {
          t: 'Hold it',
          d: 'Check that enough directors are there, and write down who came.',
          doc: 'Attendance',
        },
        {
          t: 'Record the decisions',
          d: 'Company secretarial drafts the minutes, and adds whatever has to be filed afterwards to your tasks.',
        },
        {
          t: 'Have the minutes signed',
          d: 'The chair signs them here or in ink. They then belong in the minute book.',
          doc: 'Signed minutes',
        },
      ],
      notes:
        'How many meetings a one person company needs, and whether your Articles allow to meet by video.',
    }),
  },
  {
    id: 'OB-013',
    t: 'First Annual General Meeting',
    cat: 'RJSC & board',
    auth: 'Members',
    rep: 'Once',
    // An empty date of incorporation is passed on as an empty rule, so no day is worked out from
    // nothing. For 2024-01-10 the last day is 2025-07-10.
    rule: ({ incorporated }) => incorporated && monthsAfter(incorporated, 18),
    shift: 'Working day before',
    remind: '90, 45, 30, 7, 1',
    law: 'Companies Act 1994 s.81, s.82',
    miss: 'A fine for the company and its officers, and the meeting can then be held only with the court’s leave.',
    appliesTo: hasMembers,
    guide: generalMeeting(
      'The first meeting of all members takes place within 18 months of incorporation. It adopts the first accounts, elects the directors and appoints the auditor.',
    ),
  },
  {
    id: 'OB-014',
    t: 'Annual General Meeting',
    cat: 'RJSC & board',
    auth: 'Members',
    rep: 'Yearly',
    // The accounts may not be older than nine months, so a year that ends on 31 December leaves
    // time until 30 September. A year that ends on 30 June could wait until March by that measure,
    // but there has to be a meeting in each calendar year, so 31 December is the limit.
    rule: company => (endsInDecember(company) ? 'Y 09-30' : 'Y 12-31'),
    ofYear: true,
    // one that was held in the first 18 months also serves for the year after incorporation
    since: ({ incorporated }) => incorporated && `${Number(incorporated.slice(0, 4)) + 1}-12-31`,
    opens: 'Y 07-01',
    shift: 'Working day before',
    remind: '90, 45, 30, 7, 1',
    law: 'Companies Act 1994 s.81, s.82, s.183',
    miss: 'A fine for the company and its officers, and the meeting can then be held only with the court’s leave.',
    appliesTo: hasMembers,
    guide: generalMeeting(
      'All members meet once in each calendar year, at most 15 months after the last time. They adopt the accounts, which may not be older than nine months, elect directors and appoint the auditor.',
    ),
  },
]

/** Who owns a one person company alone has nobody to meet. */
function hasMembers({ type }: { type: string }) {
  // The test goes by how the name of the type begins. If the wording of that choice changes in the
  // setup, this has to change with it, or sole owners are asked to hold members' meetings.
  return isCompany(type) && !type.startsWith('One person')
}

function generalMeeting(summary: string) {
  // Only the summary differs between the first meeting and the later ones. The day is at least 22
  // days away because 21 clear days lie between notice and meeting: a notice of 1 March allows 23
  // March at the earliest. The numbers OB-102 and OB-103 are plain text here, so they don't follow
  // if those obligations get other ids.
  return writeGuide({
    summary,
    before: ['The audited accounts', 'The names and addresses of all members', 'A day at least 22 days away'],
    steps: [
      {
        t: 'Have the accounts audited',
        d: 'The auditor needs a month or two. Start when the year ends.',
        doc: 'Audited accounts',
      },
      {
        t: 'Let the board call the meeting',
        d: 'At a board meeting, the directors approve the accounts and set the day.',
      },
      {
        t: 'Send the notice',
        d: 'Every member gets it 21 clear days before, with the accounts and a proxy form. Company secretarial writes it.',
        doc: 'Notice of the general meeting',
      },
      {
        t: 'Hold it and sign the minutes',
        d: 'Record what the members decided. The chair signs.',
        doc: 'Signed minutes',
      },
      {
        t: 'File with RJSC',
        d: 'The annual return follows within 21 days (OB-102), the accounts within 30 (OB-103).',
      },
    ],
    notes:
      'Whether members can agree to shorter notice, and what to do when the accounts aren’t ready in time.',
  })
}
