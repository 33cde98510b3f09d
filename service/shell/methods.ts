/*
 * The table of what the app can call in this module: each entry has a title, who may call it, what
 * it takes and the function that runs. Arguments are described with zod, and `run` gets them after
 * the call, in the order of `takes`. Most of the work is done by functions of other files; what
 * stands here in full is short, such as the choice of a time zone. `export.all` is a `change`
 * although it hands out data, since `beginDownload` adds a record, and its text comes from
 * `write`.
 */
import { z } from 'zod'
import type { ShellMethods } from '../../model/shell/methods'
import { SEARCH_KINDS } from '../../model/shell/search'
import type { WaitingSort } from '../../model/waiting'
import { as, optional, PAGE, text } from '../kernel/arguments'
import { companyDetails, saveCompanyPapers } from '../kernel/company-details'
import { change, type MethodsOf, read } from '../kernel/method'
import { OwnTimes, ZONE } from '../kernel/own-times'
import { isSessionStale, touchSession } from '../kernel/sessions'
import { listWaiting, waitingByPage } from '../kernel/waits'
import { companyOnPaper } from '../letters'
import { authMethods } from './auth'
import { bootRecord } from './boot'
import { beginDownload, writeRecords } from './company-data'
import { searchAll } from './search'
import { saveStart, startState } from './start'
import { yearSummary } from './year-summary'

/** Of one that no module brings, nothing waits. */
const SORT = z.string().max(80) as unknown as z.ZodType<WaitingSort>
/**
 * Either `true` or absent: `false` is refused, so `start.save` can't be asked to take a tick back.
 */
const ticked = z.literal(true).optional()
/**
 * `search.all` takes one of these or a list of them, so both `'people'` and `['people', 'items']`
 * will do.
 */
const KIND = z.enum(SEARCH_KINDS)

/**
 * The sign-in methods are spread first, so an entry below with the same name would replace one of
 * them.
 */
export const methods: MethodsOf<ShellMethods> = {
  ...authMethods,
  boot: read({
    title: 'Open the app',
    may: 'guest',
    takes: [],
    run: bootRecord,
    mark: touchSession,
    mustMark: isSessionStale,
    markMayFail: true,
  }),
  'badges.summary': read({
    title: 'Count what waits',
    may: 'guest',
    takes: [],
    run(call) {
      const pages = waitingByPage(call)
      // `mywork` repeats the count of one page out of `pages`, and is 0 where that page has none.
      return { pages, mywork: pages['projects.mywork'] ?? 0 }
    },
  }),
  'waits.list': read({
    title: 'See what waits for one',
    may: 'member',
    takes: [as('sort', SORT), as('page', z.object(PAGE))],
    run: listWaiting,
  }),
  'company.papers.get': read({
    title: 'See what papers print of the company',
    may: 'owner',
    takes: [],
    // Only the address is picked out, so nothing else that `companyOnPaper` gathers goes out by
    // this method.
    run: call => ({ address: companyOnPaper(call).address }),
  }),
  'company.address.save': change({
    title: "Change the company's address",
    may: 'owner',
    takes: [text('address', 200)],
    run: (call, address) => saveCompanyPapers(call, { address }),
  }),
  'me.tz.save': change({
    title: 'Choose the time zone one reads times in',
    may: 'guest',
    takes: [as('time zone', ZONE)],
    run(call, tz) {
      // Whoever picks the company's own zone gets an empty one stored: with a company in
      // Asia/Dhaka, choosing Asia/Dhaka saves `''`. No copy of the company's zone is left here to
      // grow stale when the company changes its own.
      call.records(OwnTimes).put({ id: call.me.id, tz: tz === companyDetails(call).tz ? '' : tz })
    },
  }),
  'me.clock.save': change({
    title: 'Choose a 12- or 24-hour clock',
    may: 'guest',
    takes: [as('clock', z.enum(['12', '24']))],
    run(call, clock) {
      // Kept under the caller's own id, in the same kind of record as the zone, so nobody can name
      // another person to change.
      call.records(OwnTimes).put({ id: call.me.id, clock })
    },
  }),
  'export.all': change({
    title: 'Download all data of the company',
    may: 'owner',
    takes: [],
    run: beginDownload,
    write: writeRecords,
  }),
  'year.summary': read({
    title: 'Look back on a year',
    may: 'guest',
    takes: [as('year', z.int().min(2000).max(2100))],
    run: yearSummary,
  }),
  'search.all': read({
    title: 'Search everything',
    may: 'guest',
    takes: [
      text('text', 200),
      optional(
        as(
          'options',
          z.object({
            limit: z.int().min(1).max(50).optional(),
            only: z.union([KIND, z.array(KIND)]).optional(),
          }),
        ),
      ),
    ],
    run: searchAll,
  }),
  'start.state': read({ title: 'See the first steps', may: 'guest', takes: [], run: startState }),
  'start.save': change({
    title: 'Tick a first step',
    may: 'guest',
    takes: [
      as(
        'change',
        z.object({
          welcome: ticked,
          finished: ticked,
          tour: ticked,
          dismissed: ticked,
          cmdk: ticked,
          focus: z.string().max(40).optional(),
        }),
      ),
    ],
    run: saveStart,
  }),
}
