/*
 * Fills a sample company with papers about its people, through the same named calls that uploads
 * and leave papers use elsewhere. For each name in `PAPERS` the step finds the person, files an
 * appointment letter and a drawn card on one fixed day, then the later papers on days counted back
 * from today. Last comes a doctor's note, for whoever had an approved sick leave. Letters and
 * cards are drawn as files first and then sent, one after another.
 */
import sharp from 'sharp'
import { addDays, shortDate, todayBd } from '../../model/dates'
import type { FileData } from '../../model/kernel/files'
import type { Person } from '../../model/people/person'
import { daysText } from '../../model/words'
import type { Sample, SampleStep } from '../kernel/sample'
import { drawLetter } from '../kernel/sample-letter'
import type { Rec } from '../kernel/store/kind'
import { People } from '../people'

/**
 * Uploads by `add` are made in this account's name. The doctor's note isn't: it is attached under
 * the ill person's own email.
 */
const PEOPLE_OFFICER = 'shafiqul@padma.example'
const COMPANY = 'Padma Garments'
/**
 * A plain ISO day, since `add` puts a time of day behind it to make the moment of the upload.
 */
const BROUGHT_OVER = '2026-06-03'

interface SamplePaper {
  folder: string
  title: string
  /** days ago on which it came in */
  ago: number
  /**
   * The rest of a sentence that begins with the person's name, so it starts in lower case with a
   * verb: `file` puts the name before it.
   */
  text: string
}

/** Whose papers were brought over, by the first part of their address, and what came in since. */
const PAPERS: Record<string, SamplePaper[]> = {
  ayesha: [],
  kamal: [],
  tanvir: [],
  shirin: [],
  moriom: [],
  jahanara: [
    {
      folder: 'certificates',
      title: 'Fire safety training',
      ago: 64,
      text: 'has completed the two-day fire safety and evacuation training at the Gazipur factory.',
    },
    {
      folder: 'job_changes',
      title: 'Promotion to senior operator',
      ago: 41,
      text: 'is promoted to senior sewing operator on line 4 from the first of next month.',
    },
  ],
  nusrat: [
    {
      folder: 'certificates',
      title: 'Supervisor course',
      ago: 90,
      text: 'has completed the supervisor course with distinction.',
    },
    {
      folder: 'reviews',
      title: 'Half-year review',
      ago: 35,
      text: 'leads line 4 calmly and kept its quality above target in all six months.',
    },
  ],
  farhana: [
    {
      folder: 'certificates',
      title: 'Labour law refresher',
      ago: 28,
      text: 'has attended the refresher on the labour rules.',
    },
  ],
  rubel: [
    {
      folder: 'warnings',
      title: 'Warning: cutting room left open',
      ago: 52,
      text: 'left the cutting room unlocked over the weekend and was warned in writing.',
    },
  ],
}

export const records: SampleStep = {
  key: 'documents.records',
  async run(sample) {
    // The day follows the clock of the sample, not that of the machine, so the ages below are
    // counted from the sample's own today.
    const today = todayBd(sample.now)
    for (const [who, later] of Object.entries(PAPERS)) {
      const person = sample.inside(sample.now, call =>
        call.records(People).first({ email: `${who}@padma.example` }),
      )
      // A name without a person in this sample gets no papers, and the step goes on with the next.
      if (!person) continue
      const { name, jobTitle, startDate } = person
      await file(sample, person, BROUGHT_OVER, {
        folder: 'contracts',
        title: 'Appointment letter',
        text: `is appointed as ${jobTitle.toLowerCase()} from ${shortDate(startDate)}, with a probation of six months.`,
      })
      await add(sample, person, BROUGHT_OVER, { folder: 'id_scans', title: 'NID card' }, await drawCard(name))
      // `ago` is taken out here because `file` wants a day instead. With today at 2026-09-30, an
      // `ago` of 64 gives 2026-07-28.
      for (const { ago, ...paper } of later) await file(sample, person, addDays(today, -ago), paper)
      await attachDoctorsNote(sample, person, today)
    }
  },
}

async function file(
  sample: Sample,
  person: Rec<Person>,
  day: string,
  { folder, title, text }: Omit<SamplePaper, 'ago'>,
) {
  const letter = await drawLetter({ title, from: COMPANY, day, text: `${person.name} ${text}` })
  await add(sample, person, day, { folder, title }, letter)
}

/** Whoever was ill sent a paper with it. */
async function attachDoctorsNote({ call }: Sample, { name, email }: Rec<Person>, today: string) {
  const { items: taken } = await call(email, `${today}T02:00:00Z`, 'time.leave.list', {
    scope: 'mine',
    status: 'approved',
    typeId: '',
  })
  // ISO days compare rightly as strings. A leave that starts today is passed over, and of several
  // earlier ones only the first in the list gets a note.
  const ill = taken.find(({ typeName, start }) => typeName.startsWith('Sick') && start < today)
  if (!ill) return
  const text = `${name} was seen today and needs ${daysText(ill.days)} of rest.`
  // The note bears the first day of the leave, so that its "was seen today" agrees with its date.
  const note = await drawLetter({
    title: "Doctor's note",
    from: 'Gazipur Health Centre',
    day: ill.start,
    text,
  })
  await call(email, `${ill.start}T06:00:00Z`, 'time.leave.attach', ill.id, note)
}

/**
 * Five o'clock UTC is eleven in the morning in Bangladesh, so the upload falls on the same `day`
 * there. The fields of `sent` are spread into the call beside the folder and title, not nested.
 */
const add = (
  { call }: Sample,
  { id }: Rec<Person>,
  day: string,
  place: { folder: string; title: string },
  sent: FileData,
) =>
  call(PEOPLE_OFFICER, `${day}T05:00:00Z`, 'records.upload', {
    personId: id,
    force: false,
    ...place,
    ...sent,
  })

/** The photo of a card, without anybody's real details. */
async function drawCard(name: string): Promise<FileData> {
  // The name reaches the picture only as a colour. "Ab" gives 65 + 98 = 163, so the same name has
  // the same hue on every run.
  const hue = [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 360
  // Grey bars stand where a card has its writing: they are 280, 216, 248 and 160 wide, at heights
  // 150, 192, 234 and 276.
  const lines = [70, 54, 62, 40].map(
    (width, index) =>
      `<rect x="250" y="${150 + index * 42}" width="${width * 4}" height="16" rx="4" fill="#5a6b62"/>`,
  )
  const card = `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="420">
    <rect width="640" height="420" fill="#b9a98f"/>
    <rect x="30" y="30" width="580" height="360" rx="22" fill="#eef4ee"/>
    <rect x="30" y="30" width="580" height="64" rx="22" fill="#2d6a4f"/>
    <rect x="62" y="130" width="150" height="190" rx="8" fill="hsl(${hue} 30% 78%)"/>
    <circle cx="137" cy="200" r="38" fill="hsl(${hue} 25% 45%)"/>
    <path d="M75 320c0-50 30-72 62-72s62 22 62 72z" fill="hsl(${hue} 25% 45%)"/>${lines.join('')}</svg>`
  const picture = await sharp(Buffer.from(card)).jpeg({ quality: 70 }).toBuffer()
  return { name: `NID ${name}.jpg`, mime: 'image/jpeg', b64: picture.toString('base64') }
}
