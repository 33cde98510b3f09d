/*
 * Shows the company's outreach plans as a grid of cards and holds the state of the three dialogs
 * around them: choosing a ready plan, editing a plan and starting one for people. The data comes
 * from useOutreach, and cards and dialogs get its reload, so a save is followed by a fresh load of
 * the whole page. A new plan goes from the chooser into the same editor that opens for an existing
 * one. The tour import is there for its side effect and has to stay, though nothing is taken from
 * it.
 */
import './tour'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { OutreachPlan, SeenPlan } from '../../../model/outreach/plan'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { OutreachPlanEditor } from '../editor/plan-editor'
import { OutreachStartPicker } from '../start/start-picker'
import { useOutreach } from '../use-outreach'
import { OutreachOffBanner } from './off-banner'
import { OutreachPlanCard } from './plan-card'
import { ReadyPlanChooser } from './ready-plan-chooser'

/** The company's plans: who is contacted by itself, how, and what came of it. */
export function OutreachPlansPage() {
  // boot is undefined until the first load succeeds, and isAdmin already has a value by then, so
  // the header can offer "New plan" early. Such a click is kept in isChoosing, and the chooser
  // shows once boot is there.
  const { data: boot, isAdmin, error, reload } = useOutreach()
  const [isChoosing, setChoosing] = useState(false)
  // The plan itself says whether its dialog is wanted: undefined means closed. It is the object
  // that was clicked, so a reload behind an open dialog doesn't swap the plan being worked on.
  const [edited, edit] = useState<OutreachPlan>()
  const [started, start] = useState<SeenPlan>()
  const choose = () => setChoosing(true)
  return (
    <Page>
      <PageHeader
        title="Outreach plans"
        desc="Automatic calls, WhatsApp and emails to new applicants and leads. A plan stops when someone on your team takes over."
        {...(isAdmin && { primary: { icon: Plus, label: 'New plan', tour: 'out-new', onClick: choose } })}
      />
      {boot ? (
        <>
          {!boot.settings.on && <OutreachOffBanner isAdmin={isAdmin} />}
          {boot.plans.length ? (
            <div data-tour="out-plans" className="grid grid-cols-1 gap-4 lg:grid-cols-2">
              {boot.plans.map(plan => (
                <OutreachPlanCard
                  key={plan.id}
                  plan={plan}
                  isAdmin={isAdmin}
                  onEdit={() => edit(plan)}
                  onStart={() => start(plan)}
                  onChanged={reload}
                />
              ))}
            </div>
          ) : (
            <EmptyState
              title="No plans yet"
              body="Start from a ready plan: call every new applicant within the hour, or every new lead within 5 minutes."
              action={isAdmin && <Button onClick={choose}>New plan</Button>}
            />
          )}
          {!isAdmin && boot.plans.length > 0 && !boot.plans.some(({ canStart }) => canStart) && (
            <p className="mt-4 text-muted text-sm">
              You can see these plans. Hiring managers start them for their applicants; Leads managers start
              them for leads.
            </p>
          )}
          <ReadyPlanChooser
            open={isChoosing}
            onClose={() => setChoosing(false)}
            onChoose={plan => {
              // The chooser is closed in the same click that hands its plan to the editor, so the
              // two dialogs don't stay open over each other. Choosing saves nothing yet.
              setChoosing(false)
              edit(plan)
            }}
          />
          <DialogFor value={edited}>
            {(plan, open) => (
              <OutreachPlanEditor
                plan={plan}
                boot={boot}
                open={open}
                onClose={() => edit(undefined)}
                onSaved={reload}
              />
            )}
          </DialogFor>
          <DialogFor value={started}>
            {(plan, open) => (
              <OutreachStartPicker
                plan={plan}
                open={open}
                onClose={() => start(undefined)}
                onStarted={reload}
              />
            )}
          </DialogFor>
        </>
      ) : (
        <NotLoaded rows={5} label="Loading plans" error={error} retry={reload} />
      )}
    </Page>
  )
}
