/*
 * Holds the fixed content of the "How a journey runs" animation: three stages and the seven stops
 * within them. The order of the stops is the order in which they are played, so moving an entry
 * changes the story. The dialog shows a stop's text twice, on the track and below it, and turns
 * the stop with the id "gate" into the checkpoint.
 */
import {
  CircleCheck,
  ClipboardCheck,
  ClipboardList,
  Flag,
  GraduationCap,
  Mail,
  PartyPopper,
} from 'lucide-react'

/**
 * Each stop names its stage by one of these ids, so an id changed here has to change in the stops
 * too.
 */
export const RUN_STAGES = [
  { id: 'p', t: 'Joining (People)', hint: '' },
  { id: 'o', t: 'Onboarding', hint: '' },
  { id: 'd', t: 'Finished', hint: '' },
]

/** The life of a journey, from the first mail to the last step. */
export const JOURNEY_RUN_STOPS = [
  {
    ...{ id: 'invite', stage: 'p', icon: Mail, title: 'Invite email', who: 'Owner or People admin' },
    text: 'People › Joining sends a personal link.',
  },
  {
    ...{ id: 'join', stage: 'p', icon: ClipboardList, title: 'Join pages', who: 'Joiner' },
    text: 'Details, payout, and the signed agreement.',
  },
  {
    ...{ id: 'approve', stage: 'p', icon: CircleCheck, title: 'Approval', who: 'People admin' },
    text: 'Approving starts their plan from this journey and their role.',
  },
  {
    ...{ id: 'courses', stage: 'o', icon: GraduationCap, title: 'Courses', who: 'Joiner' },
    text: 'Course steps open the course; passing ticks the step.',
  },
  {
    ...{ id: 'reviews', stage: 'o', icon: ClipboardCheck, title: 'Reviews', who: 'Manager or buddy' },
    text: 'Checked steps wait in Reviews; approving opens the next.',
  },
  {
    ...{ id: 'gate', stage: 'o', icon: Flag, title: 'Checkpoint', who: 'Manager' },
    text: 'Signing opens the rest of VexoKX, or live leads for sellers.',
  },
  {
    ...{ id: 'done', stage: 'd', icon: PartyPopper, title: 'Done', who: 'Everyone' },
    text: 'The last step finishes the plan; everyone is told.',
  },
]
