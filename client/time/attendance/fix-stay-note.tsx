import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StayNote } from './stay-note'

interface FixStayNoteProps {
  personId: string
  day: string
  came: string
  left: string
}

/** How long a day gets by a wish to fix it, which keeps the time that isn't asked for. */
export function FixStayNote({ personId, day, came, left }: FixStayNoteProps) {
  const { data } = useLoaded(() => rpc('time.schedule.cell', personId, day), [personId, day], { live: false })
  const known = data?.day === day ? data.actual : undefined
  return <StayNote came={came || known?.in || ''} left={left || known?.out || ''} />
}
