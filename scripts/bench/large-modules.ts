/*
 * Adds a module to those of the product, with two kinds of record and a few methods through which
 * a benchmark can put load on the store. Entries are read by page and added up by account,
 * messages are searched, and one change writes to both. Another method turns the skills that the
 * caller may use into sample questions. The list exported at the end is the product's modules with
 * this one behind them, so a build made with it serves both.
 */
import { z } from 'zod'
import { as, optional, text } from '../../service/kernel/arguments'
import { change, read } from '../../service/kernel/method'
import type { Module } from '../../service/kernel/module'
import { mayCall } from '../../service/kernel/rights'
import type { Skill, Slot } from '../../service/kernel/skill'
import { kind } from '../../service/kernel/store/kind'
import { modules as product } from '../../service/modules'

/** What a ledger and a chat ask of the store, for companies larger than any sample. */
const Entries = kind<{ account: string; day: string; poisha: number; note: string }>('bench_entry', {
  area: null,
  columns: ['account', 'day', 'poisha'],
  indexes: [
    ['account', 'day'],
    ['day', 'account', 'poisha'],
  ],
})

/**
 * Texts are searched within rooms, so `room` is named for the search as well as being a column.
 */
const Messages = kind<{ room: string; by: string; at: string; text: string }>('bench_message', {
  area: null,
  columns: ['room', 'at'],
  indexes: [['room', 'at']],
  foundBy: { texts: ['text'], within: ['room'] },
})

const ROOMS = z.array(z.string())
const DAYS = z.strictObject({ from: z.string(), to: z.string() })

const bench: Module = {
  name: 'bench',
  kinds: [Entries, Messages],
  methods: {
    'bench.entries': read({
      title: 'Read a page of an account',
      may: 'owner',
      takes: [text('account', 20), optional(text('after', 100))],
      // Newest day first. `after` says where the page before ended; without it the first page
      // comes.
      run: (call, account: string, after?: string) =>
        call.records(Entries).page({ where: { account }, by: 'day', down: true, after }),
    }),
    'bench.totals': read({
      title: 'Add up every account',
      may: 'owner',
      takes: [as('days', DAYS)],
      run: (call, day: { from: string; to: string }) =>
        call.records(Entries).totals(['account'], { where: { day }, sum: 'poisha' }),
    }),
    'bench.search': read({
      title: 'Search the messages',
      may: 'owner',
      takes: [text('typed', 100), as('rooms', ROOMS)],
      run: (call, typed: string, rooms: string[]) =>
        call.records(Messages).search(typed, { where: { room: { in: rooms } }, limit: 40 }),
    }),
    'bench.questions': read({
      title: 'See what people ask the assistant',
      may: 'member',
      takes: [],
      // Somebody sees questions only for skills that they may call, so the list depends on who
      // asks.
      run: call =>
        call.modules.skills
          .filter(({ by }) => mayCall(call, call.me, by))
          .map(skill => ({ skill: skill.name, text: questionFor(skill) })),
    }),
    'bench.save': change({
      title: 'Book an entry and say so',
      may: 'owner',
      takes: [text('account', 20), text('note', 200)],
      // Writes to both kinds in one call. The day is cut from the ISO time and so is the UTC one,
      // and 125_00 poisha are 125 taka.
      run(call, account: string, note: string) {
        const day = call.now.toISOString().slice(0, 10)
        call.records(Entries).add({ account, day, poisha: 125_00, note })
        call.records(Messages).add({ room: 'room1', by: call.me.id, at: call.now.toISOString(), text: note })
      },
    }),
  },
}

/**
 * What to put in for each kind of slot. Kinds without an entry here fall back on the slot's
 * options.
 */
const SAID: Partial<Record<Slot['kind'], string>> = {
  person: 'Karim Rahim',
  days: 'this month',
  day: 'tomorrow',
  month: 'last month',
  text: 'cotton yarn',
  number: '5',
}

/** The first way in which people ask for it, filled in. */
const questionFor = ({ asked: [first = ''], takes }: Skill) =>
  first.replaceAll(/\{(\w+)\}/g, (_, name) => {
    // A name that the skill doesn't take counts as a text, so it becomes “cotton yarn”. A kind
    // that SAID lacks gets the first word of its first option, or “this” if there is none.
    const { kind = 'text', options = {} } = (takes[name] ?? {}) as Partial<Slot>
    return SAID[kind] ?? Object.values(options)[0]?.[0] ?? 'this'
  })

export const modules = [...product, bench]
