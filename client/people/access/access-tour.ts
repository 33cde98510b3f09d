/*
 * Registers the steps of the access tour when it is imported, which is why the access page imports
 * it without taking anything from it.
 */
import { registerTour } from '../../ui/tours'

// The steps go from the roles to several people at once, then to one person.
registerTour('access', 'Roles and access', [
  {
    at: 'access-roles',
    title: 'The roles',
    body: 'Who holds each role: tap one to show just them. The Roles tab says what each opens, and View as shows VexoKX exactly as they see it.',
    result: 'People see only what their role allows; the rest is hidden from them.',
  },
  {
    at: 'access-cols',
    title: 'Set several at once',
    body: 'Tick people, then Set their access. Or open Departments to set a whole team.',
    result: 'Only what you pick changes; owners and you are left alone.',
  },
  {
    at: 'access-row',
    title: 'One person',
    body: 'Open someone to change their role, Leads, Compliance (levels or single switches) and sign-in.',
    result: "It saves straight away and shows what they'll see.",
  },
])
