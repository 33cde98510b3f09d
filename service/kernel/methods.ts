/*
 * Assembles the kernel's own module out of the methods below and the kinds and jobs that
 * neighbouring files define. Arguments are checked against `takes`, where the schemas cap what a
 * PDF may hold. A presence call refuses or leaves its news in `call.effects`, while the PDF export
 * draws in `prepare` and hands the result on in `run`.
 */
import { z } from 'zod'
import type { KernelMethods } from '../../model/kernel/methods'
import { sumOf } from '../../model/numbers'
import { as, FILE_PART, optional, text } from './arguments'
import type { ReadCall } from './call'
import { Details } from './company-details'
import { Connections } from './connections'
import { listErased } from './deletions'
import { mergeIndexes } from './erased-words'
import { unusedUpload } from './files/sent-files'
import { Files } from './files/stored-file'
import { removeLoose, sweep } from './files/sweep'
import { addPart, dropUpload } from './files/uploads'
import { forgetAddress } from './forget-address'
import { change, type MethodsOf, read } from './method'
import type { Module } from './module'
import { SignIns } from './outside/sign-in'
import { drawReport, wordsOf } from './pdf/report'
import { TOO_LONG } from './pdf/table'
import { refuseUnseen } from './refusal'
import { mayCall } from './rights'

/** Letters in all, so that nobody's table keeps a process for long. */
const MOST_TEXT = 1_000_000
const CELL = z.union([z.string().max(10_000), z.number(), z.null()])
/**
 * The limits on single fields aren't enough: 30 cells of 10,000 letters in 10,000 rows would be
 * 3,000,000,000 letters in one table. So the cells of all tables are also counted together, a
 * number by its printed length and null as 0. Headings and subtitle aren't in that sum.
 */
const REPORT = z.object({
  kind: z.string().min(1).max(80),
  period: z.string().max(200).optional(),
  subtitle: z.string().max(1000).optional(),
  tables: z
    .array(
      z.object({
        key: z.string().max(80),
        columns: z.array(z.string().max(500)).min(1).max(30),
        rows: z.array(z.array(CELL).max(30)).max(10_000),
      }),
    )
    .max(50)
    .refine(
      tables =>
        sumOf(tables, ({ rows }) => sumOf(rows.flat(), cell => String(cell ?? '').length)) <= MOST_TEXT,
      TOO_LONG,
    ),
})

const methods: MethodsOf<KernelMethods> = {
  versions: read({
    title: 'Ask what changed',
    may: 'guest',
    takes: [],
    run: call => call.company.areaVersions(),
  }),
  'presence.get': read({
    title: 'Show who else is here',
    may: 'guest',
    takes: [
      text('key', 200),
      optional(as('report', z.object({ typing: z.literal(true), leave: z.literal(true) }).partial())),
    ],
    // `leave` wins where both flags are sent, and no report at all counts as being here.
    run(call, key, report) {
      meetOthers(call, key, report?.leave ? 'left' : report?.typing ? 'typing' : 'here')
      return { people: [] }
    },
  }),
  'files.part': change({
    title: 'Send a part of a file',
    may: 'guest',
    takes: [as('part', FILE_PART)],
    run: (call, part) => ({ id: addPart(call, part) }),
  }),
  'export.pdf': read({
    title: 'Make a PDF of a table',
    may: 'guest',
    takes: [as('report', REPORT)],
    takesRows: true,
    // A kind that no module lists in `reports` still gets a title, from `wordsOf`.
    prepare: (call, [report]) =>
      drawReport(call, report, call.modules.reports.get(report.kind) ?? wordsOf(report.kind)),
    run: ({ prepared }) => prepared,
  }),
}

export const kernel: Module = {
  name: 'kernel',
  methods,
  kinds: [Connections, SignIns, Details, Files],
  jobs: [sweep, removeLoose, dropUpload, unusedUpload, forgetAddress, listErased, mergeIndexes],
}

/**
 * The others on a record are known in the main process, which completes the answer. An owner who only looks isn't there.
 * Whoever may not open the record doesn't learn that others are at it.
 */
function meetOthers(call: ReadCall, key: string, state: 'here' | 'typing' | 'left') {
  // `person:k3f9` gives `person` and `k3f9`; without a colon the id is empty. An unknown kind is
  // refused just like one the caller has no right to. `need` has to run before the effect is set,
  // as its refusal keeps the presence from being told.
  const [kind = '', id = ''] = key.split(':')
  const meeting = call.modules.meetings.get(kind)
  if (!meeting || !mayCall(call, call.me, meeting.openedBy)) return refuseUnseen()
  meeting.need(call, id)
  if (call.caller.way === 'member' && !call.caller.viewer)
    call.effects.presence = { key, person: { id: call.me.id, name: call.me.name }, state }
}
