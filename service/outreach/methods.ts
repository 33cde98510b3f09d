/*
 * Declares what can be asked of outreach: each entry binds a name to a title, to who may call it,
 * to the arguments it takes and to the function that does the work. Most entries hand straight
 * over to a function of another module; those with a body of their own add a check, choose what is
 * passed on or shape the answer. Setting up plans, channels and the list of people left alone
 * needs RUNS_OUTREACH, while seeing, starting and stopping runs is open to IN_OUTREACH. Results of
 * calls come in by a link instead of a right.
 */
import { z } from 'zod'
import type { OutreachMethods } from '../../model/outreach/methods'
import { IN_OUTREACH, RUNS_OUTREACH } from '../../model/outreach/rights'
import { as, id, listOf, MESSAGE, PAGE, text } from '../kernel/arguments'
import { subjectOf } from '../kernel/caller'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { refuse } from '../kernel/refusal'
import { attempts, runs } from './activity'
import { ATTEMPTS_ASKED, CHANNEL, PLAN, RUNS_ASKED, SETTINGS } from './arguments'
import { outreachBoot } from './boot'
import { channelOptions, channels, removeChannel, saveChannel } from './channels/channels'
import { testChannel, tested } from './channels/test-channel'
import { allowAgain, optOut, optOuts } from './do-not-contact'
import { mayStart, personSeen, targets } from './people/targets'
import { removePlan, savePlan } from './plans/save-plan'
import { takeCallResult } from './runs/call-result'
import { Runs } from './runs/runs'
import { enroll } from './runs/start'
import { stopRun } from './runs/stop-run'
import { saveSettings } from './save-settings'

/**
 * The arguments reach run after the call, in the order of takes, so changing the order of one
 * means changing the other.
 */
export const methods: MethodsOf<OutreachMethods> = {
  'outreach.boot': read({ title: 'See outreach plans', may: IN_OUTREACH, takes: [], run: outreachBoot }),
  'outreach.settings.save': danger({
    title: 'Switch outreach on or off, and set its hours',
    may: RUNS_OUTREACH,
    takes: [as('change', SETTINGS)],
    run: saveSettings,
  }),
  'outreach.plan.save': danger({
    title: 'Save an outreach plan',
    may: RUNS_OUTREACH,
    takes: [as('plan', PLAN)],
    run: savePlan,
  }),
  'outreach.plan.remove': danger({
    title: 'Remove an outreach plan',
    may: RUNS_OUTREACH,
    takes: [id('plan')],
    run: removePlan,
  }),
  'outreach.targets': read({
    title: 'See whom an outreach plan can be started for',
    may: IN_OUTREACH,
    takes: [id('plan'), text('typed', 200)],
    run: targets,
  }),
  'outreach.enroll': danger({
    title: 'Start an outreach plan for people',
    may: IN_OUTREACH,
    takes: [id('plan'), listOf(id('target'), 500)],
    run: enroll,
  }),
  'outreach.runs': read({
    title: 'See who is in an outreach plan',
    may: IN_OUTREACH,
    takes: [as('asked', RUNS_ASKED)],
    run: runs,
  }),
  'outreach.stop': change({
    title: 'Stop somebody’s outreach plan',
    may: IN_OUTREACH,
    takes: [id('run')],
    run(call, run) {
      const found = call.records(Runs).need(run)
      // IN_OUTREACH alone isn't enough to stop a run. The caller must both see this person and be
      // allowed to start plans for the run's audience; somebody who may start them but can't see
      // the person is refused.
      const isSeen = personSeen(call)(found.audience, found.target)
      if (!isSeen || !mayStart(call, found.audience))
        refuse('Whoever can start this plan can stop it.', 'forbidden')
      // The reason sets this apart from runs that followPerson ends, which carry what whyOver
      // found.
      stopRun(call, found, 'stopped_by_hand')
    },
  }),
  'outreach.attempts': read({
    title: 'See outreach calls and messages',
    may: IN_OUTREACH,
    takes: [as('asked', ATTEMPTS_ASKED)],
    run: attempts,
  }),
  'outreach.optout.list': read({
    title: 'See who is not to be contacted',
    may: RUNS_OUTREACH,
    takes: [as('asked', z.object(PAGE))],
    run: optOuts,
  }),
  'outreach.optout.add': change({
    title: 'Never contact somebody again',
    may: RUNS_OUTREACH,
    takes: [text('contact', 200), text('reason')],
    // Passing just these two on leaves optOut's last parameter at its default, so the entry names
    // whoever makes the call.
    run: (call, contact, reason) => optOut(call, contact, reason),
  }),
  'outreach.optout.remove': danger({
    title: 'Allow contact with somebody again',
    may: RUNS_OUTREACH,
    takes: [text('contact', 200)],
    run: allowAgain,
  }),
  'outreach.channel.save': danger({
    title: 'Connect an account that calls or writes',
    may: RUNS_OUTREACH,
    takes: [as('channel', CHANNEL)],
    run(call, channel) {
      // Saving comes first, so the list that is answered already reflects the change.
      saveChannel(call, channel)
      return channels(call)
    },
  }),
  'outreach.channel.remove': danger({
    title: 'Disconnect an account that calls or writes',
    may: RUNS_OUTREACH,
    takes: [id('channel')],
    run: removeChannel,
  }),
  'outreach.channel.options': change({
    title: 'See the agents and numbers of an account',
    may: RUNS_OUTREACH,
    takes: [text('provider', 40), text('key', 2000), text('channel', 80)],
    // The asking is done in prepare, which gets the arguments as one list; run only hands over
    // what it found.
    prepare: (call, [provider, key, channel]) => channelOptions(call, provider, key, channel),
    run: call => call.prepared,
  }),
  'outreach.channel.test': danger({
    title: 'Call or write to your own phone through a connected account',
    may: RUNS_OUTREACH,
    takes: [id('channel'), text('phone', 40)],
    run: testChannel,
  }),
  'outreach.channel.tested': read({
    title: 'See whether a test call or message went out',
    may: RUNS_OUTREACH,
    takes: [id('attempt')],
    run: tested,
  }),
  'outreach.call.result': change({
    title: 'Hear what came of a call',
    may: { link: 'call-results' },
    takes: [text('key', 200), as('message', MESSAGE)],
    // The key isn't used here: whose result this is comes from the caller, not from an argument.
    run: (call, _key, message) => takeCallResult(call, subjectOf(call.caller), message),
  }),
}
