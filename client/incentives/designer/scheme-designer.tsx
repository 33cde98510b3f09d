/*
 * Lays out the editor of one scheme: the form or the version history on one side, the preview and
 * a trial on the other, and the dialogs for publishing and stopping. A single `useScheme` call
 * supplies the state and the actions, and its result goes down as `design`, so that header, form,
 * preview and dialogs work on the same body. Edits go up through `change` and `changeRules`, and
 * the new `body` is drawn from there. Only the choice between rules and history is kept here.
 */
import { History } from 'lucide-react'
import { useState } from 'react'
import { usePresence } from '../../core/presence'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FadeUp } from '../../ui/motion'
import { PresenceAvatars } from '../../ui/presence'
import { StepSection } from '../../ui/step-section'
import { AddRuleMenu } from './add-rule-menu'
import { AudiencePicker } from './audience/audience-picker'
import { DesignerFrame } from './designer-frame'
import { RuleCard } from './rules/rule-card'
import { SaveAndPublish, SchemeMenu } from './scheme-actions'
import { SchemePreview } from './scheme-preview'
import { statusLine } from './status-line'
import { TryItCard } from './try-it/try-it-card'
import { type OpenedScheme, type SchemeDesign, useScheme } from './use-scheme'
import { PublishDialog } from './versions/publish-dialog'
import { StopDialog } from './versions/stop-dialog'
import { VersionHistory } from './versions/version-history'

/** A scheme's name, people and rules, beside what they read and what somebody would earn. */
export function SchemeDesigner(opened: OpenedScheme) {
  const design = useScheme(opened)
  // `body` is what is being edited, `scheme` the stored record, which a new scheme doesn't have.
  // So history and dialogs hang on `scheme`, while form, preview and trial can do with `body`.
  const { scheme, body, options, isUnsaved, error } = design
  // Hooks can't be called conditionally, so this one runs for a new scheme too, just without a
  // `scheme:<id>` key.
  const { people } = usePresence(scheme ? `scheme:${scheme.id}` : '')
  // Choosing the history unmounts the form. The edited body outlasts that because it comes from
  // `useScheme` above, not from the form.
  const [view, setView] = useState<'rules' | 'history'>('rules')
  // The title falls back with `||` because a cleared name is an empty string, which `??` would let
  // through.
  return (
    <DesignerFrame
      title={body.name || 'New scheme'}
      status={statusLine(scheme, isUnsaved)}
      tools={
        <>
          <SchemeMenu design={design} />
          <PresenceAvatars people={people} />
        </>
      }
      error={error}
      actions={<SaveAndPublish design={design} />}
    >
      <div className="mx-auto grid max-w-[1180px] gap-8 px-4 pt-6 pb-24 md:px-8 lg:grid-cols-[minmax(0,1fr)_372px]">
        <div className="min-w-0">
          {scheme && scheme.versions.length > 0 && (
            <ChoiceTabs
              label="View"
              tour="designer-history"
              className="mb-6"
              value={view}
              onChange={setView}
              options={[
                { id: 'rules', label: 'Rules' },
                {
                  id: 'history',
                  label: (
                    <span className="flex items-center gap-1.5">
                      <History className="size-4" aria-hidden="true" />
                      History ({scheme.versions.length})
                    </span>
                  ),
                },
              ]}
            />
          )}
          {scheme && view === 'history' ? (
            <VersionHistory scheme={scheme} design={design} />
          ) : (
            <FadeUp>
              <SchemeParts design={design} />
            </FadeUp>
          )}
        </div>
        <aside className="quiet-scroll grid min-w-0 content-start gap-4 lg:sticky lg:top-6 lg:max-h-[calc(100dvh-112px)] lg:self-start lg:overflow-y-auto">
          <SchemePreview body={body} design={design} />
          {body.parts.length > 0 && <TryItCard scheme={scheme?.id ?? ''} body={body} options={options} />}
        </aside>
      </div>
      {scheme && <PublishDialog scheme={scheme} design={design} />}
      {scheme && <StopDialog scheme={scheme} design={design} />}
    </DesignerFrame>
  )
}

/**
 * The form in three steps, fully controlled by `design`. A text field hands `change` only the key
 * that it edits. Rules go through `changeRules` with a function that works on the list it
 * receives, not on `parts` as drawn. They are found by `id` and not by place: with rules a, b and
 * c, removing b leaves a and c in order, and a late call from a card can't hit its neighbour.
 */
function SchemeParts({ design }: { design: SchemeDesign }) {
  const { body, options, change, changeRules } = design
  // A body may lack notes. The default keeps the text area controlled, as React takes an undefined
  // `value` for an uncontrolled field.
  const { name, audience, parts, notes = '' } = body
  // In a rule's change the patch is spread last, so its fields win and the others stay; the cast
  // is for the compiler alone and checks nothing at run time. `isFirst` follows the place, so
  // removing the first rule passes it on to the next.
  return (
    <>
      <StepSection step={1} title="Name and who it's for">
        <div data-tour="designer-who" className="grid gap-5">
          <Field label="Name">
            <FormInput
              value={name}
              maxLength={120}
              placeholder="e.g. Sales commission"
              onChange={typed => change({ name: typed })}
            />
          </Field>
          <AudiencePicker
            audience={audience}
            options={options}
            nameOf={design.nameOf}
            onChange={chosen => change({ audience: chosen })}
          />
        </div>
      </StepSection>
      <StepSection
        step={2}
        title="Rules"
        aside={
          parts.length > 1 && (
            <span className="text-compact text-muted">{parts.length} rules, all paid together</span>
          )
        }
      >
        {parts.map((rule, place) => (
          <RuleCard
            key={rule.id}
            rule={rule}
            isFirst={place === 0}
            options={options}
            change={part =>
              changeRules(rules =>
                rules.map(one => (one.id === rule.id ? ({ ...one, ...part } as typeof one) : one)),
              )
            }
            remove={() => changeRules(rules => rules.filter(one => one.id !== rule.id))}
          />
        ))}
        <AddRuleMenu
          isFirst={parts.length === 0}
          options={options}
          onAdd={rule => changeRules(rules => [...rules, rule])}
        />
      </StepSection>
      <StepSection
        step={3}
        title="Notes for the team"
        aside={<span className="text-compact text-muted">optional</span>}
      >
        <FormTextArea
          aria-label="Notes for the team"
          rows={2}
          maxLength={2000}
          value={notes}
          placeholder="Anything people should know, e.g. when payouts happen or who to ask."
          onChange={typed => change({ notes: typed })}
        />
      </StepSection>
    </>
  )
}
