/*
 * Renders what the library holds on one role, or on the essentials, before it is added to a
 * journey. Both views hand their steps to the same list, which groups them under stage headings
 * and prints one row per step. Everything here is read from props; nothing is changed.
 */
import { LIBRARY_STAGES, type LibraryRole, type LibraryStep } from '../../../../model/journeys/role-library'
import { ownerLabel, stepKindOf, unlockLabel } from '../../../../model/journeys/vocabulary'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { KindIcon } from '../../../ui/workplace/palette'
import { LegalChip } from '../board/legal-chip'
import { stepLook } from '../step-kinds'
import { PitfallsBox } from './pitfalls-box'

/**
 * The two notes exclude each other: a role with a metric can show that metric's note, and
 * metricNote appears only where there is no metric, to say why.
 */
export function LibraryRoleDetail({ role }: { role: LibraryRole }) {
  const { t, blurb, steps, functions, metric, metricNote, probation, mistakes } = role
  return (
    <div className="grid grid-cols-1 gap-5 pt-4 text-sm">
      <p>{blurb}</p>
      <div className="flex flex-wrap gap-1">
        <Badge>{plural(steps.length, 'step')}</Badge>
        {functions.length > 0 && <Badge>For {functions.join(', ')}</Badge>}
        {metric && (
          <Badge>
            {metric.name}: up to {metric.base} {metric.unit}
          </Badge>
        )}
        {probation && <Badge>Probation {probation.months} months</Badge>}
      </div>
      {metric?.note && <Note label="Target:">{metric.note}</Note>}
      {!metric && metricNote && <Note label="No weekly number:">{metricNote}</Note>}
      <LibrarySteps steps={steps} />
      <PitfallsBox title={`Where new ${t.toLowerCase()} joiners slip`} items={mistakes} />
    </div>
  )
}

export const EssentialsDetail = ({ steps }: { steps: LibraryStep[] }) => (
  <div className="grid grid-cols-1 gap-5 pt-4 text-sm">
    <p className="text-muted">
      <strong className="font-semibold text-foreground">Required by law</strong> steps rest on a cited rule;{' '}
      <strong className="font-semibold text-foreground">good practice</strong> ones are strongly advised.
      Steps the standard journey already covers are replaced, not doubled.
    </p>
    <LibrarySteps steps={steps} />
  </div>
)

const Note = ({ label, children }: { label: string; children: string }) => (
  <p className="text-muted">
    <strong className="font-semibold text-foreground">{label}</strong> {children}
  </p>
)

const LibrarySteps = ({ steps }: { steps: LibraryStep[] }) =>
  Object.entries(LIBRARY_STAGES).map(([stage, title]) => {
    // The headings come in the key order of LIBRARY_STAGES, while steps keep their given order
    // within a stage. A stage without steps yields false, which React renders as nothing, so no
    // bare heading appears.
    const own = steps.filter(step => step.stage === stage)
    return (
      own.length > 0 && (
        <section key={stage}>
          <h3 className="mb-2 font-semibold">{title}</h3>
          <ul className="grid gap-3">
            {own.map(step => (
              <LibraryStepRow key={step.key} step={step} />
            ))}
          </ul>
        </section>
      )
    )
  })

function LibraryStepRow({ step }: { step: LibraryStep }) {
  const { t, kind, gate, unlocks, owner, course, why } = step
  // Missing facts stay in the list as falsy values and are filtered out before joining, so a step
  // with an owner and a gate but no course gets one dot between two facts, not a doubled one. The
  // step's own unlocks wording wins over the label made from the gate, but is shown only if there
  // is a gate. step.ownerLabel is read from the step because destructuring it would hide the
  // imported function of that name.
  const facts = [
    ownerLabel(owner, step.ownerLabel),
    course && `Course: ${course.title}`,
    gate && `Opens ${unlocks || unlockLabel(gate)}`,
  ]
  return (
    <li className="flex items-start gap-3">
      <KindIcon {...stepLook(stepKindOf({ gate, type: kind }))} />
      <div className="min-w-0">
        <p className="font-medium">{t}</p>
        <div className="flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
          {facts.filter(Boolean).join(' · ')}
          <LegalChip step={step} />
        </div>
        {why && <p className="mt-0.5 text-compact text-muted">{why}</p>}
      </div>
    </li>
  )
}
