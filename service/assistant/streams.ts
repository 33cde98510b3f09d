import { z } from 'zod'
import type { AssistantStreams } from '../../model/assistant/streams'
import { as } from '../kernel/arguments'
import { type MethodsOf, read } from '../kernel/method'
import { explainChart } from './explain'

const CHART = z.object({
  title: z.string().max(300),
  desc: z.string().max(1000).optional(),
  cols: z.array(z.string().max(500)).max(60).optional(),
  rows: z
    .array(z.array(z.union([z.string().max(2000), z.number()])))
    .max(10_000)
    .optional(),
  text: z.string().max(6000),
  page: z
    .object({ page: z.string(), label: z.string(), params: z.record(z.string(), z.string()) })
    .optional(),
})

export const streams: MethodsOf<AssistantStreams> = {
  '/vexo/explain': read({
    title: 'Explain a chart',
    may: 'guest',
    takes: [as('chart', CHART)],
    run: (_call, chart) => explainChart(chart).map(line => ({ t: 'text', d: `${line}\n` })),
  }),
}
