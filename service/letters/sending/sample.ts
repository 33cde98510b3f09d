/*
 * Fills the sample company with sent documents by making the same calls that its people would
 * make, so the entries come about as real ones do. Each call is placed at a moment counted back
 * from the sample's own now. Files are drawn on the letterhead, rendered and sent to everyone;
 * letters first take a reference and are then issued with it.
 */
import { addDays, todayBd } from '../../../model/dates'
import { paperOnLetterhead } from '../../../model/letters/letter-paper'
import type { SentKind } from '../../../model/letters/sending'
import { mm } from '../../../model/papers/paper'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import type { Sample, SampleStep } from '../../kernel/sample'
import { People } from '../../people'
import { companyOnPaper } from '../brand/company-on-paper'
import { shownLetterhead } from '../brand/letterheads'

/**
 * Files and letters go out in this account's name, so it has to exist in the sample and hold the
 * right to send.
 */
const PEOPLE_OFFICER = 'shafiqul@padma.example'

interface SentFile {
  /**
   * Days back from the sample's today.
   */
  ago: number
  kind: SentKind
  title: string
  note: string
  text: string[]
}

/**
 * Each string of a text becomes a paragraph of its own below the title.
 */
const FILES: SentFile[] = [
  {
    ago: 48,
    kind: 'policy',
    title: 'Leave policy',
    note: 'Please read it before you plan your holidays.',
    text: [
      'Everybody has 10 days of casual leave and 14 days of sick leave a year. Earned leave grows by one day for every 18 days at work.',
      'Ask for leave in VexoKX, three days ahead where you can. Your manager answers within two working days.',
      'Sick leave of more than two days needs a note from a doctor.',
    ],
  },
  {
    ago: 12,
    kind: 'notice',
    title: 'Fire drill on Thursday',
    note: 'At 11:00, on all floors.',
    text: [
      'There will be a fire drill in the factory and the office on Thursday at 11:00.',
      'When the alarm sounds, leave your machine, walk to the nearest exit and wait at the assembly point by the gate until your line is counted.',
    ],
  },
]

/** What the sample company issued: a policy, a notice, letters, and a request that waits. */
export const sentBefore: SampleStep = {
  key: 'letters.sent',
  async run(sample) {
    // Each call is awaited before the next one starts, so references are taken in the order
    // written here.
    for (const file of FILES) await sendFile(sample, file)
    await issueLetter(sample, 'moriom', 20, 'employment', { purpose: 'a house rental' })
    await issueLetter(sample, 'tanvir', 5, 'employment', { purpose: 'a university application' })
    await sample.call(
      'moriom@padma.example',
      daysAgo(sample, 1),
      'docs.request.ask',
      'employment',
      { purpose: 'a visa application' },
      'I need it by Thursday for the embassy.',
    )
  },
}

/**
 * The day is counted by the calendar in Dhaka, so the time carries that offset too. Without it the
 * moment would depend on the zone of the machine.
 */
const daysAgo = ({ now }: Sample, days: number) => `${addDays(todayBd(now), -days)}T10:30:00+06:00`

async function sendFile(sample: Sample, { ago, kind, title, note, text }: SentFile) {
  const at = daysAgo(sample, ago)
  // The paper is put together as of the day of sending; only the rendering below is awaited,
  // outside the callback.
  const paper = sample.inside(at, call =>
    paperOnLetterhead({ company: companyOnPaper(call), letterhead: shownLetterhead(call) }, title, [
      { kind: 'text', runs: [{ text: title }], look: { size: 15, weight: 700 }, below: mm(6) },
      ...text.map(line => ({ kind: 'text' as const, runs: [{ text: line }], below: mm(3.4) })),
    ]),
  )
  // Gets the moment of sending, so the PDF isn't dated by the day on which the sample is made.
  const file = await paperPdf(paper, title, new Date(at))
  // Of the two files above, the policy asks for a confirmation and the notice doesn't.
  const needsAck = kind === 'policy'
  await sample.call(PEOPLE_OFFICER, at, 'docs.send', {
    title,
    note,
    kind,
    needsAck,
    audience: { everyone: true },
    file,
  })
}

async function issueLetter(
  sample: Sample,
  who: string,
  ago: number,
  template: string,
  answers: Record<string, string>,
) {
  const at = daysAgo(sample, ago)
  const personId = sample.inside(
    at,
    call => call.records(People).first({ email: `${who}@padma.example` })?.id,
  )
  // docs.send expects a reference with each person, so one is taken first.
  const [taken] = await sample.call(PEOPLE_OFFICER, at, 'docs.refs.take', template, 1)
  // Without the person or a reference this letter is left out, and the rest of the sample still
  // follows.
  if (!personId || !taken) return
  // Signing as 'me' without the seal keeps isToBeRead false, so the letter is issued and doesn't
  // wait for somebody to read it first.
  await sample.call(PEOPLE_OFFICER, at, 'docs.send', {
    kind: 'letter',
    template,
    people: [{ personId, ref: taken.ref }],
    answers,
    // the sample company has told little about itself
    fills: { department: 'Operations', joinDate: '2024-01-07', designation: 'Officer' },
    signerId: 'me',
    seal: false,
    note: '',
    needsAck: false,
    notify: true,
  })
}
