/*
 * Declares the methods through which the app reaches the assistant: its start data, conversations,
 * what was done or waits, web search and consent to AI providers. An entry names who may call it
 * and which arguments it takes, and most hand the work to a function from a neighbouring module.
 * Reads and changes are declared apart, and the web search does its slow part in `prepare`, before
 * `run`.
 */
import { z } from 'zod'
import type { AssistantMethods } from '../../model/assistant/methods'
import { as, id, listOf, optional, text } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { refuse } from '../kernel/refusal'
import { hasRight, mayCall } from '../kernel/rights'
import { allowProviders, consentOf, withdrawConsent } from './consent'
import { conversationList, deleteConversation, threadOf } from './conversations'
import { justDone } from './just-done'
import { Choices, Conversations } from './records'
import { stillPrepared } from './run/cards'
import { ownConversation } from './run/conversation'
import { approvalOf, standingOf } from './standing'
import { searchWeb } from './web-search/search-web'
import { checkMaySearch, countSearch } from './web-search/searches'

const OWN_TALKS = { personal: 'What somebody asked Vexo is theirs alone.' }

export const methods: MethodsOf<Omit<AssistantMethods, 'vexo.settings' | 'vexo.settings.save'>> = {
  'vexo.boot': read({
    title: 'See what Vexo may do for you',
    may: 'guest',
    takes: [],
    run(call) {
      const consent = consentOf(call)
      // Guests may call this too, so the list of conversations is filled only for those with the
      // right to their own talks, and is empty for others. Consent is left out when there are no
      // providers: spreading a length of 0 adds nothing.
      return {
        ...standingOf(call),
        canSettings: mayCall(call, call.me, 'vexo.settings'),
        ...(consent.providers.length && { consent }),
        approval: approvalOf(call),
        threads: hasRight(call, OWN_TALKS) ? conversationList(call) : [],
      }
    },
  }),
  'vexo.auto': change({
    title: 'Choose what Vexo does without asking',
    may: 'guest',
    takes: [as('mode', z.enum(['ask', 'changes', 'all']))],
    run(call, auto) {
      // Kept under the caller's own id, so a person has one choice and a new one takes the place
      // of the last.
      call.records(Choices).put({ id: call.me.id, auto })
      return approvalOf(call)
    },
  }),
  'vexo.thread': read({
    title: 'Open a conversation with Vexo',
    may: OWN_TALKS,
    takes: [id('id')],
    run: threadOf,
  }),
  'vexo.thread.rename': change({
    title: 'Rename a conversation with Vexo',
    may: 'guest',
    takes: [id('id'), text('name', 90)],
    run(call, id, name) {
      if (!name) refuse('Give it a name.')
      // The id goes through `ownConversation` first, and what that returns is renamed, not
      // whatever id was sent.
      call.records(Conversations).change(ownConversation(call, id).id, { title: name })
    },
  }),
  'vexo.thread.delete': change({
    title: 'Delete a conversation with Vexo',
    may: 'guest',
    takes: [id('id')],
    run: deleteConversation,
  }),
  'vexo.done': read({
    title: 'See what Vexo just did for you',
    may: OWN_TALKS,
    takes: [optional(id('conversation')), optional(as('each', z.literal(true)))],
    run: justDone,
  }),
  'vexo.waiting': read({
    title: 'See what Vexo prepared and waits to do for you',
    may: OWN_TALKS,
    takes: [],
    run: stillPrepared,
  }),
  'vexo.search': read({
    title: 'Look something up on the web',
    may: 'guest',
    takes: [text('words', 300)],
    // The order matters: the check comes before counting, and counting before the wait, so that
    // searches running side by side are already counted. If the search fails, its count is taken
    // back and the error goes on to the caller, so a failed search uses up nothing.
    async prepare(call, [words]) {
      checkMaySearch(call)
      const takeBack = countSearch(call)
      return searchWeb(call.office.settings.webSearch ?? '', words).catch(error => {
        takeBack()
        throw error
      })
    },
    // The result is already there from `prepare`; nothing is searched here.
    run: call => call.prepared,
  }),
  'vexo.consent': read({
    title: 'See which AI providers Vexo may ask',
    may: 'guest',
    takes: [],
    run: consentOf,
  }),
  'vexo.consent.allow': change({
    title: 'Let Vexo ask AI providers',
    may: 'guest',
    takes: [listOf(id('providers'), 20), as('platform', z.enum(['android', 'ios', 'web']))],
    run: allowProviders,
  }),
  'vexo.consent.withdraw': change({
    title: 'Keep Vexo from asking AI providers',
    may: 'guest',
    takes: [],
    run: withdrawConsent,
  }),
}
