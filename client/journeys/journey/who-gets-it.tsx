/*
 * Lists the jobs that give the journey and, for managers of a journey that isn't archived, offers
 * the two ways to change who gets it. The jobs are changed in a dialog whose answer goes straight
 * into the store, while the company default goes up through `onDefault`. Neither result is kept
 * here: the rows and the switch follow the `journey` passed in, so they change when the parent
 * passes a new one.
 */
import { Briefcase } from 'lucide-react'
import { useState } from 'react'
import type { Journey } from '../../../model/journeys/journey'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { Switch } from '../../ui/switch'
import type { JourneysStore } from '../use-journeys'
import { GiveToJobsDialog } from './give-to-jobs-dialog'
import { jobStatusWord } from './job-status-word'

interface WhoGetsItProps {
  journey: Journey
  store: JourneysStore
  /**
   * Hides the controls only. The job rows stay visible and clickable without it, and on archived
   * journeys too.
   */
  canManage: boolean
  /**
   * Gets the wanted state, not a toggle: true makes this journey the default and false leaves the
   * company without one.
   */
  onDefault(journey: Journey, on: boolean): void
}

/** The jobs that give the journey, and whether everybody else gets it too. */
export function WhoGetsIt({ journey, store, canManage, onDefault }: WhoGetsItProps) {
  const { go } = useApp()
  // Only says whether the dialog is open; the ticks belong to the dialog's form.
  const [gives, setGives] = useState(false)
  // These are the journey's own jobs, used for the rows. The dialog gets `store.data.jobs`
  // instead, because it also has to offer the jobs that don't give this journey yet.
  const { jobs, archived, isDefault } = journey
  return (
    <Section title="Who gets it">
      <Card>
        {jobs.map(({ id, title, status }) => (
          <Row key={id} onClick={() => go('hiring.job', { id })}>
            <Briefcase aria-hidden="true" className="size-4 shrink-0 text-muted" />
            <span className="min-w-0 grow truncate font-medium text-sm">{title || 'Untitled job'}</span>
            <span className="text-compact text-muted">{jobStatusWord(status)}</span>
          </Row>
        ))}
        {jobs.length === 0 && (
          <p className="px-4 py-3 text-muted text-sm">
            Not given to a job yet. People hired through a job you give it to get it when their joining is
            approved.
          </p>
        )}
        {canManage && !archived && (
          <div className="flex flex-wrap items-center gap-x-6 gap-y-3 border-line border-t px-4 py-3">
            <Button variant="outline" size="sm" onClick={() => setGives(true)}>
              {jobs.length ? 'Change jobs' : 'Give it to jobs'}
            </Button>
            {/* biome-ignore lint/a11y/noLabelWithoutControl: the switch is one */}
            <label className="flex items-center gap-3 text-sm sm:ml-auto">
              <span>
                <span className="block font-medium">Company default</span>
                <span className="block text-compact text-muted">For joiners whose job gives no journey</span>
              </span>
              <Switch
                checked={isDefault}
                disabled={store.isBusy}
                onCheckedChange={on => onDefault(journey, on)}
              />
            </label>
          </div>
        )}
      </Card>
      <GiveToJobsDialog
        open={gives}
        journey={journey}
        jobs={store.data?.jobs ?? []}
        onClose={() => setGives(false)}
        onSaved={store.setData}
      />
    </Section>
  )
}
