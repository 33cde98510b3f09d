/*
 * Registers outreach with the kernel: which records it keeps, which jobs it runs, whom it may
 * notify and which events of leads and hiring it listens to. A new lead or application starts
 * somebody in a plan, the jobs carry out the steps, and `outreach.settled` leads back into the
 * runs. Changes and erasures of the same person arrive through the same event table, so a run
 * follows what happens to them elsewhere.
 */
import { IN_HIRING } from '../../model/hiring/rights'
import { IN_LEADS } from '../../model/leads/rights'
import { hiringOpenTo } from '../hiring'
import type { Module } from '../kernel/module'
import { isSeller } from '../leads'
import { Channels } from './channels/channel-records'
import { sendTest } from './channels/test-channel'
import { OptOuts } from './do-not-contact'
import { followPerson, forgetPerson } from './follow'
import { shownInDownload } from './in-downloads'
import { methods } from './methods'
import { Plans } from './plans/plans'
import { goOn, goOnAfter } from './runs/go-on'
import { lookUpCall } from './runs/look-up-call'
import { Attempts, Runs } from './runs/runs'
import { sendAttempt, sendLetter } from './runs/send'
import { startForApplicant, startForLead } from './runs/start'
import { sampleOutreach } from './sample'
import { Settings } from './settings'
import { skills } from './skills'

/**
 * Leads and applicants share two handlers, `followPerson` and `forgetPerson`, which get the bare
 * record; only starting differs by kind. An event missing from `on` would leave runs going on with
 * what they knew before.
 */
export const outreach: Module = {
  name: 'outreach',
  methods,
  kinds: [Settings, Plans, Channels, OptOuts, Runs, Attempts],
  shownInDownload,
  skills,
  sample: [sampleOutreach],
  jobs: [goOn, sendAttempt, sendLetter, sendTest, lookUpCall],
  notifies: {
    due: {
      'outreach.off': { label: 'Outreach was switched off after a pause', may: 'owner' },
      'outreach.stuck': { label: 'Outreach can’t call or write for now', may: 'owner', email: true },
      'outreach.unclear': {
        label: 'Outreach may have reached people before a copy was brought back',
        may: 'owner',
      },
    },
    leads: {
      'outreach.lead': {
        label: 'A lead of yours answers the AI caller',
        may: IN_LEADS,
        // Asked about whoever is looking, by their own id, on top of the right that `may` names.
        concerns: call => isSeller(call, call.me.id),
      },
    },
    hiring: {
      'outreach.applicant': {
        label: 'An applicant of yours answers the AI caller',
        may: IN_HIRING,
        // Looks for the key `hiring` in the answer, not at its value, so a key that holds
        // something empty still counts as yes.
        concerns: call => 'hiring' in hiringOpenTo(call),
      },
    },
  },
  incoming: { 'in/calls': 'outreach.call.result' },
  on: {
    'outreach.settled': goOnAfter,
    'lead.added': startForLead,
    'lead.changed': (call, { lead }) => followPerson(call, lead),
    'lead.erased': (call, { lead }) => forgetPerson(call, lead),
    'application.sent': startForApplicant,
    'application.decided': (call, { application }) => followPerson(call, application),
    'application.erased': (call, { application }) => forgetPerson(call, application),
  },
}
