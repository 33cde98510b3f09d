/*
 * Plays out a few notices by making the calls their people would make, each under that person's
 * address and at a moment of its own. The calls run one after another because the acknowledgements
 * need the id that the first save returns. Days are counted from the given moment, so the set
 * looks equally fresh whenever it is run.
 */
import { addDays, todayBd } from '../../model/dates'
import type { NoticeSave } from '../../model/notices/methods'
import type { SampleStep } from '../kernel/sample'

const address = (name: string) => `${name}@padma.example`

/**
 * What a notice has unless told otherwise. Title, body and end are left out of the type, so post
 * has to supply them.
 */
const PLAIN: Omit<NoticeSave, 'title' | 'body' | 'endsAt'> = {
  ...{ kind: 'general', level: 'info', audience: { everyone: true }, startsAt: '', ackBy: '' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}

/** A few notices as they stand on an ordinary day: some to read, one to acknowledge, one that waits for the owner. */
export const sampleNotices: SampleStep = {
  key: 'notices',
  async run({ call, now }) {
    // The offset is written out, so the result doesn't depend on the machine's time zone: at(-2,
    // '10:00') is ten in the morning in Bangladesh, two days ago.
    const at = (days: number, time: string) => `${addDays(todayBd(now), days)}T${time}:00+06:00`
    // The notice is spread last, so it can override any default, the end in six days included.
    const post = (
      who: string,
      when: string,
      notice: Partial<NoticeSave> & Pick<NoticeSave, 'title' | 'body'>,
    ) => call(address(who), when, 'notices.save', { ...PLAIN, endsAt: at(6, '18:00'), ...notice })

    const policy = await post('ayesha', at(-2, '10:00'), {
      title: 'New rules for visitors on the sewing floor',
      body: 'From Sunday, every visitor signs in at the gate and wears a badge.\n\nWhoever brings a visitor stays with them until they leave.',
      ...{ kind: 'policy', level: 'important', ackBy: addDays(todayBd(now), 1) },
    })
    await post('ayesha', at(-1, '16:30'), {
      title: 'Lunch together on the roof',
      body: 'The November shipment left on time. Lunch is on the company: biryani, and something sweet.',
      ...{ kind: 'event', eventAt: at(3, '13:00'), eventPlace: 'Roof, 5th floor' },
    })
    // These run after the lunch notice though both carry an earlier time: what counts is the
    // moment passed with the call.
    await call(address('imran'), at(-2, '11:20'), 'notices.ack', policy.id)
    await call(address('farhana'), at(-1, '09:10'), 'notices.ack', policy.id)
    // Ten past midnight, so that it lies in the past for nearly the whole of today.
    await post('tanvir', at(0, '00:10'), {
      title: 'Needle count at the end of each shift',
      body: 'Please hand in every broken needle, with all of its pieces, before you leave your line.',
      ...{ kind: 'safety', level: 'important' },
    })
  },
}
