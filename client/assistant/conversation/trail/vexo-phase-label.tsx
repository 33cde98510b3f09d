import { useEffect, useState } from 'react'
import { WorkingLabel } from '../../../ui/working-label'
import { phaseWords } from './phase-words'

const EACH_SHOWS = 2600

interface VexoPhaseLabelProps {
  phase: string
  module?: string
  /** said in place of the phrases */
  label?: string
  className?: string
}

/** What the assistant is busy with, in phrases that take turns; each phase begins with its first. */
export const VexoPhaseLabel = (props: VexoPhaseLabelProps) => (
  <PhaseLabel key={`${props.phase} ${props.module}`} {...props} />
)

function PhaseLabel({ phase, module, label, className }: VexoPhaseLabelProps) {
  const [turn, setTurn] = useState(0)
  useEffect(() => {
    const turning = setInterval(() => setTurn(turn => turn + 1), EACH_SHOWS)
    return () => clearInterval(turning)
  }, [])
  const phrases = phaseWords(phase, module)
  return (
    <WorkingLabel className={className}>{label || (phrases[turn % phrases.length] as string)}</WorkingLabel>
  )
}
