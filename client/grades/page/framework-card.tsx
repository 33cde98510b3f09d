/*
 * Draws the summary card of the current framework: its name, origin, start date, a few totals and
 * any newer version. It only reads the framework; the one action, opening the settings, belongs to
 * the parent.
 */
import { Settings2 } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import type { GradeFramework } from '../../../model/grades/framework'
import { levelsOf } from '../../../model/grades/levels'
import { sumOf } from '../../../model/numbers'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'

interface FrameworkCardProps {
  framework: GradeFramework
  presetName: string
  /**
   * Left undefined for viewers who may not edit, which removes the button altogether.
   */
  onSettings?: (() => void) | undefined
}

/**
 * The preset's name is spelled out only where it differs from the framework's own, so a framework
 * that was never renamed doesn't show the same name twice.
 */
export function FrameworkCard({ framework, presetName, onSettings }: FrameworkCardProps) {
  const { name, presetKey, presetVersion, effectiveFrom, data, usage, checks, newer } = framework
  // Counts by wording, in either case: a check is included if its text has "gazette", "source" or
  // "add" followed by a space. Rewording a check can therefore change the number on the badge. A
  // text that matches twice still counts once.
  const toAdd = checks.filter(({ text }) => /gazette|source|add /i.test(text)).length
  return (
    <div className="mb-8 xl:col-start-2">
      <Card className="relative p-4">
        {onSettings && (
          <Button
            variant="ghost"
            size="icon"
            className="absolute top-2 right-2"
            aria-label="Name, tracks and increment"
            title="Name, tracks and increment"
            onClick={onSettings}
          >
            <Settings2 />
          </Button>
        )}
        <p className="text-compact text-muted">Current framework</p>
        <h2 className="mt-0.5 pr-9 font-semibold text-lg">{name}</h2>
        <div className="mt-2 flex flex-wrap gap-1.5">
          {presetKey && (
            <Badge>
              {presetName && presetName !== name ? `${presetName} preset` : 'Preset'} {presetVersion}
            </Badge>
          )}
          {effectiveFrom && <Badge>From {shortDate(effectiveFrom)}</Badge>}
          {data.legal && <Badge tone="info">Legal floors apply</Badge>}
          {toAdd > 0 && <Badge tone="warn">{toAdd} to add from the source</Badge>}
        </div>
        <dl className="mt-4 grid grid-cols-3 gap-2">
          <Figure label="Levels" value={levelsOf(data).length} />
          <Figure label="People" value={sumOf(Object.values(usage.people))} />
          <Figure label="Jobs" value={usage.allJobs} />
        </dl>
        {data.incrementPct !== null && (
          <p className="mt-3 text-compact text-muted">
            Yearly increment {data.incrementPct} percent of basic, unless a level sets its own.
          </p>
        )}
        {newer && (
          <p className="mt-3 border-line border-t pt-3 text-compact">
            A newer version, {newer.name} {newer.version} from {shortDate(newer.effectiveFrom)}, is out. Adopt
            it from Presets and move people across with the reason Wage board revision.
          </p>
        )}
      </Card>
    </div>
  )
}

const Figure = ({ label, value }: { label: string; value: number }) => (
  <div>
    <dt className="text-compact text-muted">{label}</dt>
    <dd className="num font-semibold text-lg">{value}</dd>
  </div>
)
