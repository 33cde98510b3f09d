/*
 * Registers the guided steps for the operator page when imported; ops-page.tsx imports it for that
 * alone. The first step's at matches the data-tour mark around the tabs there, so change both
 * together.
 */
import { registerTour } from '../ui/tours'

registerTour('ops', 'Belvane admin', [
  {
    at: 'ops-tabs',
    title: 'The views',
    body: 'Sign-ups, companies, settings and how VexoKX fares. A violet number counts companies that wait for approval.',
  },
  {
    at: 'ops-kpis',
    title: 'How sign-ups are going',
    body: 'New companies, owners who got in, and companies that did one real thing, for the last 7 or 30 days.',
  },
  {
    at: 'ops-newest',
    title: 'The newest companies',
    body: 'Press a name to open a company. ⋯ approves, pauses, switches back on or deletes it.',
    result: 'Every action is recorded in the history.',
  },
])
