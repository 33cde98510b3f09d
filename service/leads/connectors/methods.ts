/*
 * Declares the owner's methods for the two Meta connections, ad spend and lead forms, and checks
 * their arguments before the connector code sees them. Syncs and the test do their platform calls
 * in prepare, and run then works with call.prepared. Both saves serve connecting and
 * disconnecting, and answer with the connection as it stands afterwards.
 */
import { z } from 'zod'
import type { ConnectorMethods } from '../../../model/leads/methods'
import { as } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { connectForms, disconnectForms, fetchForms, formConnection, keepFormLeads } from './forms'
import { adConnection, connectAds, disconnectAds, fetchSpend, keepSpend, testAds } from './spend'

/**
 * Trims before it measures, so spaces around a pasted token don't count towards the limit.
 */
const line = (longest: number) => z.string().trim().max(longest)
/**
 * Shared by both saves. Since disconnect is either true or left out, sending false is refused
 * instead of being read as a wish to connect.
 */
const CONNECTS = { token: line(1000).optional(), disconnect: z.literal(true).optional() }

export const connectorMethods: MethodsOf<ConnectorMethods> = {
  'connectors.meta.get': read({
    title: 'See the connection to Meta Ads',
    may: 'owner',
    takes: [],
    run: adConnection,
  }),
  'connectors.meta.save': danger({
    title: 'Connect Meta Ads',
    may: 'owner',
    takes: [
      as(
        'connection',
        z.object({
          account: z
            .string()
            .regex(/^\d{5,20}$/)
            .optional(),
          ...CONNECTS,
        }),
      ),
    ],
    // With disconnect set, an account or token sent along is ignored.
    run(call, { account = '', token = '', disconnect }) {
      if (disconnect) disconnectAds(call)
      else connectAds(call, account, token)
      return adConnection(call)
    },
  }),
  'connectors.meta.test': change({
    title: 'Try the connection to Meta Ads',
    may: 'owner',
    takes: [],
    prepare: testAds,
    // The test writes nothing: its answer is what prepare found.
    run: ({ prepared }) => prepared,
  }),
  'connectors.meta.sync': change({
    title: 'Read ad spend from Meta Ads now',
    may: 'owner',
    takes: [],
    prepare: fetchSpend,
    run: call => keepSpend(call, call.prepared),
  }),
  'connectors.metaLeads.get': read({
    title: 'See the connection to Facebook lead forms',
    may: 'owner',
    takes: [],
    run: formConnection,
  }),
  'connectors.metaLeads.save': danger({
    title: 'Connect Facebook lead forms',
    may: 'owner',
    takes: [as('connection', z.object({ formIds: line(1000).optional(), ...CONNECTS }))],
    run(call, { formIds = '', token = '', disconnect }) {
      if (disconnect) disconnectForms(call)
      else connectForms(call, formIds, token)
      return formConnection(call)
    },
  }),
  'connectors.metaLeads.sync': change({
    title: 'Read new leads from Facebook lead forms now',
    may: 'owner',
    takes: [],
    prepare: fetchForms,
    run: call => keepFormLeads(call, call.prepared),
  }),
}
