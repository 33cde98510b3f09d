/*
 * Declares the operators' methods for Vexo: reading its use, saving its settings for all companies
 * and testing the AI models. Each one pairs the shape of its arguments with a function of the
 * assistant that does the work, so the only rules kept here are those of the input.
 */
import { z } from 'zod'
import type { OperatorMethods } from '../../model/operator/methods'
import type { VexoPlatform } from '../../model/operator/vexo'
import { pingModels, saveVexoPlatform, useReport } from '../assistant'
import { as, DAY } from '../kernel/arguments'
import type { MethodsOf } from '../kernel/method'
import { forOperators } from './operator-method'

const MODEL = z.string().max(80)
/**
 * The sentence answers input that is no number, such as a field left blank; 0 passes.
 */
const USD = z.number('Write an amount in US dollars; 0 is an amount as well.').min(0).max(10_000_000)
const SEARCHES = z.int().min(0).max(10_000_000)
const PRICE = z.object({ input: z.number(), output: z.number(), cachedInput: z.number().optional() })

/**
 * `satisfies` makes the compiler compare this shape with the model's type, so a change to one that
 * doesn't fit the other shows at once.
 */
const PLATFORM = z.object({
  ...{ on: z.boolean(), smart: z.boolean(), offers: z.boolean(), rev: z.int() },
  ...{ model: MODEL, fallback: MODEL, quick: MODEL },
  ...{ monthCapUsd: USD, companyCapUsd: USD },
  research: z.object({ monthly: SEARCHES, perPersonDay: SEARCHES }),
  openTo: z.enum(['everyone', 'allowed']),
  allow: z.array(z.string().max(20)).max(100_000),
  prices: z.record(z.string(), PRICE),
}) satisfies z.ZodType<VexoPlatform>

/**
 * The type picks the names that begin with `vexo.` from all methods for operators.
 */
export const vexoMethods: MethodsOf<Pick<OperatorMethods, `vexo.${string}` & keyof OperatorMethods>> = {
  'vexo.ops': forOperators({
    title: 'See how Vexo is used in all companies',
    takes: [as('question', z.object({ from: DAY, to: DAY, company: z.string().max(20) }))],
    run: useReport,
  }),
  'vexo.ops.save': forOperators({
    title: 'Change what holds for Vexo in every company',
    takes: [as('settings', PLATFORM)],
    run: ({ office }, platform) => saveVexoPlatform(office, platform),
  }),
  'vexo.ops.ping': forOperators({
    title: 'Test the AI models',
    takes: [],
    long: true,
    run: ({ office }) => pingModels(office),
  }),
}
