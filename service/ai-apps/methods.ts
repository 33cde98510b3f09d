/*
 * Declares what can be called about AI apps: each entry pairs a title and the shapes of its
 * arguments with the function that does the work, and most also name the least role that may call.
 * The work itself sits in the imported functions, except for the overview, which is put together
 * here. The entries for the sign-in standard are declared with outer and take the message as it
 * was sent, as does the stream through which an app uses its tools.
 */
import { z } from 'zod'
import { AI_ACCESS_LEVELS, AI_APPS, type AiAppId, pageOfApp } from '../../model/ai-apps/ai-apps'
import type { AiAppMethods, AiAppStreams, AiHeld, AiLimits, AiOverview } from '../../model/ai-apps/methods'
import { as, flag, id, keysOf, MESSAGE, PAGE, type ShapeOf } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { change, danger, type MethodsOf, outer, read } from '../kernel/method'
import { refuseUnseen } from '../kernel/refusal'
import { listActivity } from './activity'
import { endConnection, othersConnections, ownConnections } from './connections'
import { answerHeld, carryOutHeld } from './held/decide'
import { hold } from './held/hold'
import { listHeld } from './held/waiting'
import { connectObstacle, saveLimits } from './limits'
import { aiLimits, Connections } from './records'
import { createClient, listClients, register, removeClient } from './sign-in/clients'
import { answerRequest, showRequest } from './sign-in/consent'
import { exchange, giveUp } from './sign-in/keys'
import { describeIssuer, describeResource, toolsAddress } from './sign-in/standard'
import { answerApp } from './tools/answer-app'

/**
 * The cast is needed because map gives a plain array, while the enum wants a list with at least
 * one entry.
 */
const APP = as('app', z.enum(AI_APPS.map(({ id }) => id) as [AiAppId, ...AiAppId[]]))
const ASKED = as('asked', z.object(PAGE))
/**
 * Names and values are free, but bounded: 30 entries pass, 31 are refused, and so is a name over
 * 100 characters or a value over 4000.
 */
const REQUEST = as(
  'request',
  z
    .record(z.string().max(100), z.string().max(4000))
    .refine(params => Object.keys(params).length <= 30, 'is too long'),
)
const LIMITS = { access: keysOf(AI_ACCESS_LEVELS), writes: z.boolean() } satisfies ShapeOf<AiLimits>
const PAIRS = z.array(z.object({ k: z.string(), v: z.string() }))
/**
 * The satisfies checks tie these shapes to the model's types, so a field that is changed there has
 * to be changed here too. The arguments of an act stay unknown at this point, as they differ with
 * each fn.
 */
const HELD = z.object({
  title: z.string(),
  acts: z.array(
    z.object({
      ...{ fn: z.string(), args: z.array(z.unknown()), title: z.string(), details: PAIRS },
      kind: z.enum(['change', 'danger']),
      seen: z.object({ fn: z.string(), args: z.array(z.unknown()), told: z.unknown() }).optional(),
    } satisfies ShapeOf<AiHeld['acts'][number]>),
  ),
} satisfies ShapeOf<AiHeld>)
const SENT = as('message', MESSAGE)

export const methods: MethodsOf<AiAppMethods> = {
  'ai.overview': read({ title: 'See your AI apps', may: 'guest', takes: [], run: overview }),
  'ai.connections': read({
    title: 'See which AI apps others connected',
    may: 'owner',
    takes: [APP, ASKED],
    run: othersConnections,
  }),
  'ai.log': read({ title: 'See what AI apps did', may: 'guest', takes: [APP, ASKED], run: listActivity }),
  'ai.hold': change({
    title: 'Have an AI app wait for a yes',
    may: 'guest',
    takes: [as('held', HELD)],
    run: hold,
  }),
  'ai.confirm.decide': danger({
    title: 'Answer what an AI app asks for',
    may: 'guest',
    takes: [id('waiting'), flag('yes')],
    run: answerHeld,
    // Does something only once answerHeld has stored the yes, because carryOutHeld takes nothing
    // but an approved request. After a no there is nothing left to do.
    answer: (call, _none, [id, yes]) => (yes ? carryOutHeld(call, id) : Promise.resolve()),
  }),
  'ai.revoke': change({
    title: 'End the connection of an AI app',
    may: 'guest',
    takes: [id('connection')],
    // endConnection looks records up without asking what the caller may see, so the id has to pass
    // through seen first. One that isn't found there is refused before any key is ended.
    run: (call, id) => endConnection(call, call.seen(Connections).get(id)?.id ?? refuseUnseen()),
  }),
  'ai.settings.save': danger({
    title: 'Limit what AI apps may do',
    may: 'owner',
    takes: [as('limits', z.object(LIMITS))],
    run: saveLimits,
  }),
  'ai.client.list': read({
    title: 'See the credentials for AI apps',
    may: 'owner',
    takes: [],
    run: listClients,
  }),
  'ai.client.create': danger({
    title: 'Make credentials for an AI app',
    may: 'owner',
    takes: [as('app', z.literal('gemini'))],
    // The argument is checked against the one value allowed, but createClient doesn't need it.
    run: (call, _app) => createClient(call),
  }),
  'ai.client.remove': danger({
    title: 'Remove the credentials of an AI app',
    may: 'owner',
    takes: [id('id')],
    run: removeClient,
  }),
  'ai.consent.get': read({
    title: 'See which AI app wants to connect',
    may: 'guest',
    takes: [REQUEST],
    run: showRequest,
  }),
  'ai.consent.answer': danger({
    title: 'Let an AI app act for you',
    may: 'guest',
    takes: [REQUEST, as('answer', z.enum(['write', 'read', 'deny']))],
    run: answerRequest,
  }),
  'ai.standard.resource': outer({
    title: 'Tell apps where to sign in',
    takes: [SENT],
    run: (call, _message) => describeResource(call),
  }),
  'ai.standard.issuer': outer({
    title: 'Tell apps how to sign in',
    takes: [SENT],
    run: (call, _message) => describeIssuer(call),
  }),
  'ai.standard.register': outer({
    title: 'Register an AI app',
    takes: [SENT],
    // Registration gets only the office and the time, not the whole call.
    run: ({ office, now }, message) => register(office, now, message),
  }),
  'ai.standard.token': outer({ title: 'Give an AI app its keys', takes: [SENT], run: exchange }),
  'ai.standard.revoke': outer({ title: 'Take back the keys of an AI app', takes: [SENT], run: giveUp }),
}

export const streams: MethodsOf<AiAppStreams> = {
  '/mcp': read({ title: 'Use VexoKX from an AI app', may: 'guest', takes: [SENT], run: answerApp }),
}

/**
 * Gathers what the page about AI apps needs in one answer. Everybody gets their own connections,
 * their waiting requests and the reason why they can't connect, which is empty where they can;
 * counts of what others connected go to owners only.
 */
function overview(call: ReadCall): AiOverview {
  const owner = call.me.role === 'owner'
  const connections = ownConnections(call)
  // Own connections are counted under the page their app belongs to, as the stored under is. With
  // five connections under one page, two of them the owner's, this gives three.
  const others = (app: AiAppId) =>
    call.seen(Connections).count({ under: app }) -
    connections.filter(connection => pageOfApp(connection.app) === app).length
  const { access, writes } = aiLimits.get(call)
  return {
    connections,
    others: owner ? Object.fromEntries(AI_APPS.map(({ id }) => [id, others(id)])) : {},
    waiting: listHeld(call),
    blocked: connectObstacle(call),
    url: toolsAddress(call),
    ...{ owner, access, writes, company: companyDetails(call).name },
  }
}
