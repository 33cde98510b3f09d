import type { TickState } from './message-actions'

export const Ticks = ({ state }: { state: TickState }) => (state === 'sent' ? '✓' : '✓✓')
