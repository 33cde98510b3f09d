/*
 * Offers starting points for a new outreach plan, two filled in and one empty, as plain data. Each
 * filled plan opens with a call that is made in any case, and its later steps are `not_reached`,
 * so they run only if an earlier call didn't get through. Waits count from the step before and add
 * up: 15, 120 and 1440 minutes put the applicant's email 1575 minutes after they came in.
 */
import type { OutreachPlan } from './plan'

interface ReadyPlan {
  /**
   * Names the starting point, not the plan: "New lead: call in 5 minutes" holds a plan called "New
   * lead fast response".
   */
  name: string
  /**
   * Tells the channels and waits of `plan.steps` in words. Nothing ties the two together, so
   * whoever changes a wait changes it here too.
   */
  about: string
  plan: OutreachPlan
}

/**
 * Empty lists name no job or source, which stands for all of them. Both filled plans hold this
 * same object, so changing it in place through one would change the other.
 */
const BY_ITSELF = { on: true, jobs: [], sources: [] }

/** What a new plan starts from. */
export const READY_PLANS: ReadyPlan[] = [
  {
    name: 'New applicant: call within the hour',
    about: 'AI call 15 minutes after they apply; WhatsApp if no answer; email the next day.',
    plan: {
      ...{ name: 'New applicant follow-up', audience: 'candidates', active: true, auto: BY_ITSELF },
      steps: [
        {
          ...{ id: 's1', channel: 'call', waitMin: 15, onlyIf: 'always' },
          purpose:
            'Thank {first} for applying for {job} at {company}. Ask when they could start and what salary they expect. Offer an interview time this week and confirm it. If they are busy, ask for a better time to call back.',
        },
        {
          ...{ id: 's2', channel: 'whatsapp', waitMin: 120, onlyIf: 'not_reached' },
          params: ['{first}', '{job}'],
        },
        {
          ...{ id: 's3', channel: 'email', waitMin: 1440, onlyIf: 'not_reached' },
          subject: 'Your application for {job}',
          body: 'Hi {first},\n\nThanks for applying for {job} at {company}. We tried to call you. Reply to this email with a good time to talk, or with your phone number if it has changed.\n\n{company}',
        },
      ],
    },
  },
  {
    name: 'New lead: call in 5 minutes',
    about: 'AI call 5 minutes after a lead comes in; WhatsApp if no answer; one more call the next day.',
    plan: {
      ...{ name: 'New lead fast response', audience: 'leads', active: true, auto: BY_ITSELF },
      steps: [
        {
          ...{ id: 's1', channel: 'call', waitMin: 5, onlyIf: 'always' },
          purpose:
            'Thank {first} for asking about {company}. Find out what they need, how big their business is, and book a demo with the team. If they are not interested, thank them and ask if we may follow up later.',
        },
        {
          ...{ id: 's2', channel: 'whatsapp', waitMin: 60, onlyIf: 'not_reached' },
          params: ['{first}', '{company}'],
        },
        {
          ...{ id: 's3', channel: 'call', waitMin: 1440, onlyIf: 'not_reached' },
          purpose:
            'Call {first} again about their interest in {company}. Keep it short; book a demo or a call-back time.',
        },
      ],
    },
  },
  {
    name: 'Start empty',
    about: 'Build your own steps.',
    plan: {
      ...{ name: '', audience: 'candidates', active: true, auto: { on: false, jobs: [], sources: [] } },
      steps: [],
    },
  },
]
