/*
 * Checks what readValues makes of typed words and of values written by a model, for people, days,
 * months, numbers, choices, texts and records. Each test goes through read, which builds a
 * throwaway skill from the given slots and reads the raw values in the name of one member. The
 * result is either the values by slot name or a thrown question. The company is opened once and
 * shared, so another member with a similar name can turn a clear case into a question.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { VexoTask } from '../../../../model/assistant/conversation'
import type { Member } from '../../../kernel/caller'
import {
  needed,
  oneOf,
  type Skill,
  type Slots,
  skill,
  somebody,
  someDay,
  someDays,
  someMonth,
  someNumber,
  someRecord,
  someText,
} from '../../../kernel/skill'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { readValues } from './read-values'

let company: StaffedCompany
let driver: string
beforeAll(() => {
  // it is a Tuesday; the company's week begins on Saturday
  company = openStaffedCompany()
  // Shares a first name with Rahim Khan below, so "Rahim" alone is ambiguous. The id is kept
  // because a person may also be given by id.
  driver = company.add({
    name: 'Rahim Uddin',
    email: 'r1@meghna.test',
    jobTitle: 'Driver',
    role: 'member',
  }).id
  company.add({ name: 'Hasina Banu', role: 'member' })
  company.add({ name: 'Kamal Hossain', role: 'member' })
  company.add({ name: 'Rahim Khan', email: 'r2@meghna.test', jobTitle: 'Cook', role: 'member' })
})
afterAll(() => company.close())

interface Asked {
  who?: string
  by?: Skill['by']
  asked?: string[]
  page?: { page: string; params: Record<string, string> }
  task?: VexoTask
}

/**
 * The permission in by decides whether the skill looks something up or changes it, and asked holds
 * the phrases that tell past from coming days. Both alter how the same words are read.
 */
function read(
  takes: Slots,
  raw: Record<string, unknown>,
  { who = 'ayesha', by = 'people.dir', asked = [], ...context }: Asked = {},
) {
  const one = skill({
    name: 'try',
    title: 'Try',
    module: 'core',
    by,
    asked,
    takes,
    run: async () => ({ text: '' }),
  })
  return company.inside(call => {
    const me = call.modules.members.byEmail(call, `${who}@meghna.test`) as Member
    const page = { page: 'home', label: 'Home', params: {}, ...context.page }
    return readValues(call.inNameOf(me), one, raw, { page, task: context.task })
  })
}

test('a year is no month', () => {
  const takes = { month: someMonth('the month') }
  expect(read(takes, { month: 'in November' })).toEqual({ month: '2026-11' })
  // A month is taken from the start of the span, so a span of more than 31 days has to be refused
  // or it would pass as January.
  expect(() => read(takes, { month: 'this year' })).toThrow('Which month?')
})

test.each([
  ['Tanvir', 'Tanvir Ahmed'],
  ['tanvir bhai', 'Tanvir Ahmed'],
  ["farhana's", 'Farhana Akter'],
  ['Lipi Akter', 'Lipi Akter'],
  ['তানভীর', 'Tanvir Ahmed'],
  ['tanveer', 'Tanvir Ahmed'],
  ['হাসিনা', 'Hasina Banu'],
  ['হোসেন', 'Kamal Hossain'],
  ['Farh', 'Farhana Akter'],
  ['me', 'Ayesha Rahman'],
  ['rahim uddin', 'Rahim Uddin'],
])('%s is %s', (typed, name) => {
  // Only the name is compared, as ids are made when the company opens. "tanveer" passes because
  // the default skill changes nothing.
  expect(read({ who: somebody('') }, { who: typed })).toMatchObject({ who: { name } })
})

test('of two with one name they say who, and the answer is understood', () => {
  const takes = { who: somebody('') }
  const unclear = () => read(takes, { who: 'Rahim' })
  expect(unclear).toThrow(
    expect.objectContaining({
      slot: 'who',
      question: {
        question: 'Which Rahim do you mean?',
        options: [
          { label: 'Rahim Khan', description: 'Cook' },
          { label: 'Rahim Uddin', description: 'Driver' },
        ],
      },
    }),
  )
  expect(read(takes, { who: 'Rahim Uddin' })).toEqual({ who: { id: driver, name: 'Rahim Uddin' } })
  expect(read(takes, { who: driver })).toEqual({ who: { id: driver, name: 'Rahim Uddin' } })
})

test('nobody is guessed: not for a change, not for a stranger, and not by a guest', () => {
  const takes = { who: somebody('') }
  // One candidate is found, but by a slip in spelling, so a skill that changes something asks
  // first.
  expect(() => read(takes, { who: 'tanveer' }, { by: 'time.leave.decide' })).toThrow(
    'Do you mean Tanvir Ahmed?',
  )
  expect(() => read(takes, { who: 'Xulfikar' })).toThrow("can't find anybody called “Xulfikar”")
  expect(() => read(takes, { who: 'Tanvir' }, { who: 'adnan' })).toThrow("can't find anybody")
})

test('days are those of the company, and lie where the request needs them', () => {
  const takes = { when: someDays(''), day: someDay(''), month: someMonth('') }
  // Today is Tuesday 1 December 2026. With weeks from Saturday, next week runs from the 5th to the
  // 11th.
  expect(read(takes, { when: 'next week', day: 'Sunday', month: 'last month' })).toEqual({
    when: { from: '2026-12-05', to: '2026-12-11', label: 'next week' },
    day: '2026-12-06',
    month: '2026-11',
  })
  // as a model writes them
  expect(
    read(takes, { when: { from: '2026-12-24', to: '2026-12-26' }, day: '2026-12-24', month: '2026-12' }),
  ).toMatchObject({
    when: { from: '2026-12-24', to: '2026-12-26', label: 'from 24 Dec to 26 Dec' },
    day: '2026-12-24',
    month: '2026-12',
  })
  const leave = { by: 'time.leave.request', asked: ['I need {day} off'] } as const
  const fix = { by: 'time.leave.request', asked: ['I forgot to check in {day}'] } as const
  // 25 November has just passed and nothing in the phrase tells of the past, so leave falls in
  // 2027. Below, "forgot" turns Monday back to yesterday, 30 November.
  expect(read({ day: someDay('') }, { day: '25 Nov' }, { ...leave, asked: [...leave.asked] })).toEqual({
    day: '2027-11-25',
  })
  expect(read({ day: someDay('') }, { day: 'Monday' }, { ...fix, asked: [...fix.asked] })).toEqual({
    day: '2026-11-30',
  })
  // what is looked up is all until then, what is to be done is due on that very day
  expect(read(takes, { when: 'by Sunday', day: 'by Sunday', month: 'by January' })).toMatchObject({
    ...{ when: { from: '2026-12-01', to: '2026-12-06' }, day: '2026-12-06', month: '2027-01' },
  })
  // For a skill that changes something, the span shrinks to the due day instead of running from
  // today.
  expect(
    read({ when: someDays('') }, { when: 'by Sunday' }, { ...leave, asked: [...leave.asked] }),
  ).toMatchObject({
    when: { from: '2026-12-06', to: '2026-12-06', label: 'on Sun 6 Dec' },
  })
  // "tomorrow" is a day, but the words around it are neither part of it nor filler, so the whole
  // text is refused.
  expect(() => read(takes, { when: 'who is off tomorrow' })).toThrow('What do you mean')
  expect(() => read(takes, { when: 'whenever' })).toThrow('What do you mean by “whenever”?')
})

// Units add up: 20,000,000 + 500,000 + 20,000 + 500 gives 20,520,500. The k of "kilos" must not
// count as thousand.
test.each([
  ['5000', 5000],
  ['৳1,20,000.50', 120_000.5],
  ['1.5 lakh', 150_000],
  ['৫০ হাজার টাকা', 50_000],
  ['2 koti', 20_000_000],
  ['50k', 50_000],
  ['5 kilos', 5],
  ['2 koti 5 lakh 20 hajar 5 sho taka', 20_520_500],
])('%s is %s', (text, number) => {
  expect(read({ amount: someNumber('') }, { amount: text })).toEqual({ amount: number })
})

// "1 lakh 20" could be 100,020 or 120,000, so neither is picked.
test.each(['OPS-12', 'many', '1 lakh 20'])('%s is no number, so they are asked', text => {
  expect(() => read({ amount: someNumber('') }, { amount: text })).toThrow('What do you mean')
})

test('choices, texts and numbers come from words as from a model', () => {
  const takes = {
    state: oneOf('', { done: ['done', 'finished'], in_progress: ['in progress', 'started'] }),
    note: someText(''),
    amount: someNumber(''),
  }
  expect(read(takes, { state: 'it is in progress', note: ' As it stands ', amount: 12 })).toEqual({
    state: 'in_progress',
    note: 'As it stands',
    amount: 12,
  })
  // Blank values never reach a reader, and slots without a question of their own are left out
  // rather than asked for.
  expect(read(takes, { state: '', note: null })).toEqual({})
})

test('"this" is what was attached, else what lies open; without it they are asked', () => {
  const takes = { record: needed(someRecord(''), 'Which one?') }
  const page = { page: 'documents.hub', params: { id: 'd1' } }
  const task = { source: 'projects', id: 'i1', title: 'Paint the wall', due: '2026-12-03' }
  // A record slot is read even when nothing was given for it, which is how the attached task gets
  // in. It wins over the open page.
  expect(read(takes, {}, { page, task })).toEqual({ record: task })
  expect(read(takes, { record: 'this' }, { page })).toMatchObject({
    record: { source: 'documents', id: 'd1' },
  })
  // The default home page holds no record, so the question set by needed is thrown.
  expect(() => read(takes, {})).toThrow('Which one?')
})
