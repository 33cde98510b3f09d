/*
 * Holds the fixed rules for each kind of notice: its wording, whether it is mailed by default, and
 * the channel its pushes use. The table is typed as a full record over `NotifyKind`, so a kind
 * added there doesn't compile until it has an entry here.
 */
import type { NotifyKind } from '../../model/notify/kinds'
import type { PushChannel } from '../../model/push'

interface KindRules {
  /**
   * Worded to the person who reads it, as "you".
   */
  label: string
  /** whether it is also mailed to those who chose nothing */
  email: boolean
  /**
   * Kinds share channels: `assigned`, `overdue` and `due` all use `work`, for example. Moving a
   * kind changes which others its pushes are grouped with, but not whether it is mailed.
   */
  channel: PushChannel
  /** always on, and why */
  locked?: string
}

/** In the order of the settings. */
export const KINDS: Record<NotifyKind, KindRules> = {
  assigned: { label: 'A task or step is given to you', email: true, channel: 'work' },
  review: { label: 'Something waits for your review or approval', email: true, channel: 'approvals' },
  decision: { label: 'Answers to what you asked for or handed in', email: true, channel: 'updates' },
  overdue: { label: 'Something of yours is late', email: true, channel: 'work' },
  due: { label: 'Something of yours is due soon', email: true, channel: 'work' },
  mention: { label: 'Someone mentions you or leaves you a note', email: true, channel: 'messages' },
  projects: { label: 'News on work you own or follow', email: false, channel: 'work' },
  leads: { label: 'Leads given to you, and news on yours', email: false, channel: 'work' },
  time: { label: "Leave and attendance, yours and your team's", email: true, channel: 'approvals' },
  documents: { label: 'Papers for you to read, sign or collect', email: true, channel: 'updates' },
  hiring: { label: 'New applications and candidates who move on', email: false, channel: 'updates' },
  interview: { label: 'Interviews you take part in', email: true, channel: 'work' },
  chat: { label: 'Messages to you and in your channels', email: false, channel: 'messages' },
  progress: { label: 'Someone you watch finishes a step or a stage', email: false, channel: 'updates' },
  team: { label: 'Announcements to your team', email: false, channel: 'updates' },
  gate: { label: 'Someone finishes an onboarding stage', email: false, channel: 'updates' },
  general: { label: 'Anything not listed above', email: false, channel: 'updates' },
  security: {
    label: 'Urgent notices, and changes to your account',
    email: true,
    channel: 'approvals',
    locked: 'Urgent notices, and changes to your account. You always hear of these.',
  },
}
