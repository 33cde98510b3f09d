/*
 * Puts the sales part of the app together as one Module object, which the kernel reads to learn
 * what leads offer. It gathers the stored kinds, methods, background jobs, public enquiry page,
 * assistant skills, notifications and hand-over steps from their own modules, and holds hardly any
 * logic itself. What it does decide is small: how a level is named for the app, which notices
 * concern sellers, and which numbers show as badge and daily target. Those small functions work
 * from the call they are given, so their answers follow the caller and the current settings.
 */
import { IN_LEADS } from '../../model/leads/rights'
import type { LeadsLevel } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { AdSpend } from './ads/ad-spend'
import { FormLeads, readForms } from './connectors/forms'
import { readSpend } from './connectors/spend'
import { EmailRuns, takeEmail } from './emails/take-emails'
import { leadFields } from './lead-fields'
import { CallDays, LeadCalls, LeadHistory, Leads } from './leads'
import { followUpTasks } from './lists/follow-up-tasks'
import { countDueToday } from './lists/own-day'
import { methods } from './methods'
import { openLeadsOf } from './open-leads'
import { Prices } from './prices/price-settings'
import { Sales } from './prices/sales'
import { sampleLeads } from './sample'
import { search } from './search'
import { SalesSetup, salesSetup } from './setup/sales-setup'
import { salesLevel } from './sight'
import { callSkills } from './skills/call-skills'
import { called } from './skills/called-skill'
import { closeLeadSkill } from './skills/close-lead-skill'
import { deleteNoteSkill } from './skills/delete-note-skill'
import { figuresSkills } from './skills/figures-skills'
import { forSellers } from './skills/for-sellers'
import { handOverLeads } from './skills/hand-over-leads-skill'
import { leadMoved } from './skills/lead-moved-skill'
import { leadSkills, noteOnLead } from './skills/lead-skills'
import { leadStages } from './skills/lead-stages-skill'
import { leadWon } from './skills/lead-won-skill'
import { logCallSkill } from './skills/log-call-skill'
import { meetingWent } from './skills/meeting-went-skill'
import { notOnColleagues } from './skills/note-on-colleague'
import { pricesSkill } from './skills/prices-skill'
import { reopenSkill } from './skills/reopen-skill'
import { salesTarget } from './skills/sales-target-skill'
import { soldSkill } from './skills/sold-skill'
import { leadTries } from './skills/tries-skill'
import { whichLeadsSkills } from './skills/which-leads-skills'
import { enquiryPage } from './website-form/take-enquiry'
import { newFormAddress, WebsiteForms } from './website-form/website-form'
import { LeadUndos, seenLead } from './work/change-lead'
import { PickupHours } from './work/count-call'
import { eraseLeadAgain } from './work/edit-lead'
import { readHanded } from './work/handed'
import { mailNewLeads } from './work/new-lead-mail'
import { releaseLeads } from './work/release-leads'
import { workedLeads } from './worked-leads'
import { leadsYear } from './year'

/** Settings offer nothing of it to whoever works no leads. */
const FOR_SELLERS = { may: IN_LEADS, concerns: (call: ReadCall) => salesLevel(call) !== 'Off' }

/** As the app reads it; empty for whoever has nothing to do with leads. */
const levelName = (level: LeadsLevel) => (level === 'Off' ? '' : level.toLowerCase())

/**
 * Wrapping matters in the skills: the first group goes through forSellers as a whole, noteOnLead
 * gets forSellers and then notOnColleagues around it, and the last three stand as they are. A new
 * skill for sellers belongs inside the mapped array. The catch-up step doesn't read handed leads
 * itself but queues readHanded under the fixed key 'all'; the same job is listed under jobs.
 * Notices spread with FOR_SELLERS depend on the caller's sales level, while the two about ads and
 * forms go to the owner.
 */
export const leads: Module = {
  name: 'leads',
  methods,
  kinds: [
    AdSpend,
    CallDays,
    EmailRuns,
    FormLeads,
    LeadCalls,
    LeadHistory,
    Leads,
    LeadUndos,
    PickupHours,
    Prices,
    Sales,
    SalesSetup,
    WebsiteForms,
  ],
  begin: newFormAddress,
  erases: { lead: eraseLeadAgain },
  catchUp: { 'leads.handed': call => call.later(readHanded, {}, { key: 'all' }) },
  publicPages: { enquiry: enquiryPage },
  pageForms: { enquiry: 'leads.form.send' },
  jobs: [mailNewLeads, readForms, readSpend, readHanded, takeEmail],
  outline: { of: [Leads], read: call => ({ activated: call.records(Leads).first({}) !== undefined }) },
  workedLeads,
  // The general figure from the sales rules, the same for whoever asks. It differs from the target
  // in ownDay, where a seller whose own target has started gets that one instead: with 40 in the
  // rules and a started target of 15, this still says 40.
  dailyCalls: call => salesSetup.get(call).rules.callsPerDay,
  boot: call => ({ me: { leads: levelName(salesLevel(call)) } }),
  tasks: followUpTasks,
  // Counts the caller's own open leads up to 23:59:59 today. Late ones stay in the number until
  // they are worked or closed, because only the end of the range moves with the date.
  badges: call => ({ 'leads.today': countDueToday(call) }),
  search: [search],
  skills: [
    ...[
      ...callSkills,
      called,
      closeLeadSkill,
      logCallSkill,
      meetingWent,
      ...leadSkills,
      handOverLeads,
      ...figuresSkills,
      leadStages,
      leadMoved,
      leadWon,
      leadTries,
      reopenSkill,
      salesTarget,
      ...whichLeadsSkills,
    ].map(forSellers),
    notOnColleagues(forSellers(noteOnLead)),
    soldSkill,
    pricesSkill,
    deleteNoteSkill,
  ],
  sample: [sampleLeads],
  year: leadsYear,
  handOvers: [{ key: 'leads', label: 'Hand over their leads', count: openLeadsOf, release: releaseLeads }],
  bearsFields: { lead: leadFields },
  meetings: { lead: { openedBy: 'leads.lead.get', need: seenLead } },
  reports: { 'leads.adspend': 'Ad spend', 'leads.team': 'Sales team' },
  notifies: {
    leads: {
      'lead.taken': { label: 'A lead of yours goes to somebody else, or ends', ...FOR_SELLERS },
      'lead.given': { label: 'A lead is given to you', ...FOR_SELLERS, email: true },
      'lead.again': { label: 'One of your leads or customers asks again', ...FOR_SELLERS },
      'leads.ads': { label: 'Ad spend no longer comes in from Meta', may: 'owner', email: true },
      'leads.forms': { label: 'Facebook lead forms stop sending leads', may: 'owner', email: true },
    },
    team: { 'lead.won': { label: 'Somebody in sales wins a deal', ...FOR_SELLERS } },
  },
}
