/*
 * Fills a sample company with a month of leads. The table is parsed once into LEADS when the
 * module loads. run then sets the levels of the sellers and the products, and goes through the
 * leads one by one: it takes each in, assigns it if the row names a seller, and replays its events
 * through live. Days in the table count back from the sample's own now, so the story keeps its
 * distance from today.
 */
import { addDays, todayBd } from '../../model/dates'
import type { LeadCallLog } from '../../model/leads/call-log'
import type { Sample, SampleStep } from '../kernel/sample'
import { takeIn } from './work/take-in'

const address = (name: string) => `${name}@padma.example`
const OWNER = address('ayesha')
const MANAGER = address('mahmud')

/** Shops that buy shirts from the factory: how long ago each asked, who works it, and what came of it day by day. */
const ROWS = `
Farzana Boutique       | Farzana Haque      | 01711320411 | Facebook | 34 | tasnim | interested 34, met 31, won 28
New Look Fashion       | Md. Saiful Islam   | 01819220784 | Website  | 30 | fahim  | silent 30, interested 29, met 25, won 20
Dhaka Uniform House    | Rezaul Karim       | 01911457230 | Referral | 26 | tasnim | interested 26, met 22, won 19
Shapla Garments Corner | শাপলা বেগম          | 01715008832 | Facebook | 24 | fahim  | no 24
Little Star School     | Mst. Nasrin Akter  | 01612443398 | Website  | 21 | tasnim | interested 21, met 16
Karim & Sons           | Abdul Karim        | 01713559021 | Facebook | 18 | fahim  | silent 18, silent 18, silent 17, silent 15, silent 12
Rupsha Sports          | Golam Mostafa      | 01521330467 | Referral | 12 | tasnim | interested 12, met 8
Green Valley Resort    | Tania Sultana      | 01844120955 | Website  | 9  | fahim  | later 9
Uttara Mart            | Shahidul Alam      | 01720981143 | Facebook | 6  | tasnim | silent 6, silent 6, silent 5
Azad Textile Agency    | Azad Rahman        | 01918870342 | Facebook | 4  | fahim  | interested 4
Bismillah Store        | Md. Harun-or-Rashid | 01716645120 | Walk-in | 3  | tasnim | silent 3, later 2
Noor Fashion           | Nur Jahan Begum    | 01813302297 | Facebook | 2  | fahim  | silent 2
City Hospital          | Dr. Mehedi Hasan   | 01755410086 | Website  | 1  | tasnim | interested 1
Anando Kids            | আনন্দ সরকার          | 01914423378 | Facebook | 1  | fahim  |
Bengal Catering        | Rokhsana Parvin    | 01672105543 | Facebook | 0  |        |
Sylhet Tea Lounge      | Faisal Chowdhury   | 01730226618 | Website  | 0  |        |
`
const LEADS = ROWS.trim()
  .split('\n')
  .map(row => {
    const [biz = '', name = '', phone = '', cameFrom = '', days = '', seller = '', past = ''] = row
      .split('|')
      .map(cell => cell.trim())
    // "interested 34, met 31" becomes two events with days 34 and 31. A blank cell splits into one
    // text without a number, which gives no event instead of one with NaN days.
    const events = past.split(', ').flatMap(event => {
      const [what = '', when] = event.split(' ')
      return when ? [{ what, days: Number(when) }] : []
    })
    return { biz, name, phone, cameFrom, days: Number(days), seller, events }
  })

/** The factory's own sellers, with a month of calls behind them. */
export const sampleLeads: SampleStep = {
  key: 'leads.buyers',
  async run(sample) {
    // Forty days back lies before the oldest lead, which is 34 days old, so levels and products
    // stand when it comes in.
    const began = daysAgo(sample, 40, '09:00')
    const people = await sample.call(OWNER, began, 'people.dir')
    const idOf = (name: string) => people.find(({ email }) => email === address(name))?.id ?? ''
    for (const [name, level] of [
      ['mahmud', 'Manager'],
      ['tasnim', 'Caller'],
      ['fahim', 'Caller'],
    ] as const)
      await sample.call(OWNER, began, 'people.access.leads', idOf(name), level)
    const prices = await sample.call(OWNER, began, 'leads.settings.get')
    await sample.call(OWNER, began, 'leads.settings.save', {
      ...prices,
      products: [
        { name: 'Polo shirts, 100 pieces', price: 42_000, billing: 'once', commission: 2 },
        { name: 'School uniforms, 100 sets', price: 78_000, billing: 'once', commission: 2.5 },
      ],
    })
    for (const lead of LEADS) {
      const id = sample.inside(daysAgo(sample, lead.days, '09:40'), call => {
        const cameIn = `${addDays(todayBd(sample.now), -lead.days)}T09:40:00`
        const { name, phone, biz, cameFrom } = lead
        return takeIn(call, { name, phone, email: '', biz, cameFrom, cameIn }).id
      })
      // Falls between the arrival at 09:40 and the earliest event at 10:15. Rows without a seller
      // stay unassigned.
      if (lead.seller)
        await sample.call(
          MANAGER,
          daysAgo(sample, lead.days, '09:50'),
          'legacy:apiAssign',
          { [id]: idOf(lead.seller) },
          '',
        )
      // Awaited in the order of the row, since "met" marks the demo that an earlier "interested"
      // has set.
      for (const [nth, event] of lead.events.entries()) await live(sample, lead.seller, id, event, nth)
    }
  },
}

const daysAgo = ({ now }: Sample, days: number, clock: string) =>
  `${addDays(todayBd(now), -days)}T${clock}:00+06:00`

async function live(
  sample: Sample,
  seller: string,
  id: string,
  { what, days }: { what: string; days: number },
  nth: number,
) {
  // The place in the row sets the hour: 10:15 for the first event, 11:15 for the second. Two
  // silent calls on one day thus keep their order.
  const clock = `${10 + nth}:15`
  const at = daysAgo(sample, days, clock)
  const who = address(seller)
  // Begins with an answered call of outcome "int"; a case overwrites what differs. Cutting the
  // start to 19 characters takes off the offset.
  const call = (more: Partial<LeadCallLog>) =>
    sample.call(who, at, 'legacy:apiLogCall', id, {
      ...{ reached: 'yes', outcome: 'int', note: '', startedAt: at.slice(0, 19), profile: {}, noSend: true },
      ...more,
    })
  // Counts from the day of the event, not from today: "later 9" plus 14 days gives a call back 5
  // days from now.
  const dayLater = (days: number, time: string) => `${addDays(at.slice(0, 10), days)}T${time}:00`
  switch (what) {
    case 'silent':
      return call({ reached: 'no', outcome: 'na' })
    case 'no':
      return call({ outcome: 'not', lost: 'Price too high', note: 'Buys from a trader in Islampur' })
    case 'later':
      return call({ outcome: 'cb', callBackAt: dayLater(14, '11:00'), note: 'Busy until the month ends' })
    case 'interested':
      await call({ next: 'booked', note: 'Wants to see samples and the price for 200 pieces' })
      // Three days after the call: interested 34 days ago sets the demo for 31 days ago, where the
      // first row has its "met".
      return sample.call(who, at, 'legacy:apiFunnel', id, 'demo', { at: dayLater(3, `${11 + (nth % 3)}:00`) })
    case 'met':
      return sample.call(who, at, 'legacy:apiDemoStatus', id, 'Attended')
    // "won" lands here, as would a word without a case. The plan repeats the name of the first
    // product saved in run, so change both together.
    default:
      return sample.call(who, at, 'legacy:apiFunnel', id, 'paid', {
        plan: 'Polo shirts, 100 pieces',
        at: at.slice(0, 16),
      })
  }
}
