/*
 * Declares the calls by which the assistant runs, explains a chart and writes a post. Each pairs a
 * schema, which bounds what the caller may send, with the function that answers it. The
 * explanation is turned into text events here, once `checkMayAsk` lets the caller through; the
 * other two are handed on whole to `startRun` and `writePost`.
 */
import { z } from 'zod'
import type { AssistantStreams } from '../../model/assistant/streams'
import { as } from '../kernel/arguments'
import { type MethodsOf, read } from '../kernel/method'
import { explainChart } from './explain-chart'
import { startRun } from './run/start-run'
import { checkMayAsk } from './standing'
import { WRITING } from './write/arguments'
import { writePost } from './write/write-post'

const PAGE = z.object({
  page: z.string().max(100),
  label: z.string().max(300),
  // kept with what waits for an answer
  params: z
    .record(z.string(), z.string())
    .refine(params => JSON.stringify(params).length < 20_000, 'too long'),
})

const TASK = z.object({
  source: z.string().max(80),
  id: z.string().max(200),
  title: z.string().max(500),
  what: z.string().max(80).optional(),
  about: z.boolean().optional(),
  text: z.string().max(4000).optional(),
  due: z.string().max(80).optional(),
  status: z.string().max(200).optional(),
})

/**
 * Exactly one of `text`, `confirm` and `answer` has to be there, and without a thread it must be
 * `text`, as a yes or an answer belongs to something asked earlier. `task` isn't counted, so a
 * task alone is refused. Text is trimmed before its length is checked, so blanks alone fail too.
 */
const RUN = z
  .object({
    text: z.string().trim().min(1).max(20_000).optional(),
    task: TASK.optional(),
    confirm: z.object({ ids: z.array(z.string()).min(1).max(200), yes: z.boolean() }).optional(),
    answer: z
      .object({ id: z.string(), answers: z.array(z.object({ answer: z.string().max(4000) })).max(20) })
      .optional(),
    thread: z.string().max(80).optional(),
    page: PAGE.extend({ screen: z.string().max(60_000).optional() }),
  })
  .refine(
    ({ text, confirm, answer, thread }) =>
      [text, confirm, answer].filter(Boolean).length === 1 && Boolean(text || thread),
    'Ask something, or answer what was asked.',
  )

const CHART = z.object({
  title: z.string().max(300),
  desc: z.string().max(1000).optional(),
  cols: z.array(z.string().max(500)).max(60).optional(),
  rows: z
    .array(z.array(z.union([z.string().max(2000), z.number()])))
    .max(10_000)
    .optional(),
  text: z.string().max(6000),
  page: PAGE.optional(),
})

export const streams: MethodsOf<AssistantStreams> = {
  '/vexo/run': read({
    title: 'Ask Vexo',
    may: 'guest',
    takes: [as('request', RUN)],
    run: startRun,
  }),
  '/vexo/explain': read({
    title: 'Explain a chart',
    may: 'guest',
    takes: [as('chart', CHART)],
    takesRows: true,
    run(call, chart) {
      checkMayAsk(call)
      return explainChart(chart).map(line => ({ t: 'text', d: `${line}\n` }))
    },
  }),
  '/vexo/write': read({
    title: 'Have Vexo write a social post',
    may: 'member',
    takes: [as('request', WRITING)],
    run: writePost,
  }),
}
