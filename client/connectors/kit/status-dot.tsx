/*
 * Draws a small dot coloured by tone. Screen readers skip it, so the text beside it has to say the
 * same.
 */
import { mergeClasses } from '../../ui/merge-classes'
import type { ConnectorStatus } from '../connector'

const COLORS = { good: 'bg-good', warn: 'bg-warn', auto: 'bg-info', muted: 'bg-line-strong' }

export const StatusDot = ({ tone, className }: Pick<ConnectorStatus, 'tone'> & { className?: string }) => (
  <span
    aria-hidden="true"
    className={mergeClasses('inline-block size-2 shrink-0 rounded-full', COLORS[tone], className)}
  />
)
