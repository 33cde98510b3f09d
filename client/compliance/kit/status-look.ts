import { TASK_STATUS, type TaskStatus } from '../../../model/compliance/task'
import { type StatusTone, statusColor } from '../../ui/charts/colors'
import { TONES, type Tone } from '../../ui/tones'

interface Look {
  tone: Tone
  chart: StatusTone
  dot: string
  /** for words that say how late something is */
  ink: string
}

/** How each status of a task shows. */
export const STATUS_LOOKS: Record<TaskStatus, Look> = {
  backlog: { tone: 'bad', chart: 'critical', dot: 'bg-bad', ink: 'text-bad' },
  late: { tone: 'bad', chart: 'critical', dot: 'bg-bad', ink: 'text-bad' },
  soon: { tone: 'warn', chart: 'warn', dot: 'bg-warn', ink: 'text-warn' },
  upcoming: { tone: 'info', chart: 'info', dot: 'bg-info', ink: 'text-info' },
  later: { tone: 'neutral', chart: 'neutral', dot: 'bg-muted', ink: 'text-muted' },
  done: { tone: 'good', chart: 'good', dot: 'bg-good', ink: 'text-good' },
  na: { tone: 'neutral', chart: 'quiet', dot: 'bg-line-strong', ink: 'text-muted' },
}

export const statusSegment = (status: TaskStatus) => ({
  key: status,
  label: TASK_STATUS[status].t,
  color: statusColor(STATUS_LOOKS[status].chart),
})

export const pillOf = (status: TaskStatus) => TONES[STATUS_LOOKS[status].tone]

/** The statuses a person still has something to do with, and the finished one. */
export const SHOWN_STATUSES: TaskStatus[] = ['backlog', 'late', 'soon', 'upcoming', 'later', 'done']
