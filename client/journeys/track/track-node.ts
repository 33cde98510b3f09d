import type { LucideIcon } from 'lucide-react'
import type { Tone } from '../../ui/tones'

/** A stop on the road: a step, or a checkpoint. */
export interface TrackNode {
  id: string
  /** id of its stage */
  stage: string
  title: string
  icon: LucideIcon
  tone: Tone
  gate: boolean
  /** what a checkpoint opens, and how near that is */
  gateLabel?: string | undefined
  state: StopState
  who: string
  due: string
  /** the words of the button that opens it */
  action?: string | undefined
  /** what somebody said about it */
  note?: string | undefined
}

/** `plain` where nobody is on the way. */
export const STOP_STATE_WORDS = {
  done: 'Done',
  current: 'You are here',
  waiting: 'Waiting for review',
  fix: 'Needs a fix',
  todo: 'Coming up',
  locked: 'Opens later',
  plain: '',
} as const
export type StopState = keyof typeof STOP_STATE_WORDS

export const isAhead = ({ state }: TrackNode) => state === 'todo' || state === 'locked'

export interface TrackProps {
  stages: { id: string; t: string; hint: string }[]
  nodes: TrackNode[]
  /** the name of the whole */
  label: string
  onOpen?: ((node: TrackNode) => void) | undefined
  /** nobody walks it yet */
  preview?: boolean | undefined
}
