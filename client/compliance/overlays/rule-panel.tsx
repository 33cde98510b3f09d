/*
 * Shows one obligation with its guide, as a form for those who hold the right to change rules and
 * as disabled fields with a readable guide for the others. The obligation lives in a draft that
 * RuleFields patches, while the guide is loaded on its own and gets a text copy only when somebody
 * edits it. Saving sends the draft, with the edited text turned back into a guide, in one call;
 * after that a toast appears and the panel closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import { dueRuleWords } from '../../../model/compliance/due-code'
import { DUE_SHIFTS } from '../../../model/compliance/due-dates'
import {
  type ComplianceGuide,
  type GuideText,
  guideFromText,
  guideToText,
  NO_GUIDE,
} from '../../../model/compliance/guide'
import type { RuleDraft } from '../../../model/compliance/rule'
import { safeHttpUrl } from '../../../model/web-address'
import { linkHost } from '../../core/links'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { useSaving } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { ObligationLinks } from '../kit/obligation-links'
import { OfficialLink, SectionLabel } from '../kit/section-label'
import { RULE_TOUR } from '../panel-tours'
import { AreaSelect } from './area-select'
import { DueRulePicker } from './due-rule-picker'
import { GuideFields } from './guide-fields'
import { PanelForm } from './panel-form'

/** An obligation with the guide that its tasks show: to change it, or only to read. */
export function RulePanel({ rule: first, onClose }: { rule: RuleDraft; onClose(): void }) {
  const { boot } = useCompliance()
  // Steers three things that have to agree: whether the fields are enabled, whether the guide is a
  // form or text, and whether PanelForm gets onSave, without which it draws no footer.
  const mayChange = mayIn(boot, 'rules')
  // The prop is only the starting value. If it changes while the panel stays mounted, the draft
  // keeps what it holds.
  const [rule, setRule] = useState(first)
  // Merges into the latest state instead of the rendered one, so two changes made before the next
  // render both survive.
  const change = (next: Partial<RuleDraft>) => setRule(now => ({ ...now, ...next }))
  // the guide of this very obligation: it can't end up in another one
  const guide = useLoaded<ComplianceGuide>(
    async () => (first.id ? rpc('legacy:apiKxGuide', first.id) : NO_GUIDE),
    [first.id],
    { live: false },
  )
  // Stays undefined until the first edit of the guide; until then the fields show the loaded guide
  // converted to text. They are drawn only once the guide is there, so an edit can't begin from a
  // blank one by mistake.
  const [typed, setTyped] = useState<GuideText>()
  const saving = useSaving()
  // An untouched guide is sent as undefined, so the obligation can be saved even while its guide
  // is still loading or has failed to load. An edited one is built from the typed text with the
  // loaded guide as second argument. draftOf names the fields it sends one by one, so a field
  // added to RuleDraft has to be added there too, or it won't reach the server.
  const save = () =>
    saving.save(
      () => saved(rpc('legacy:apiKxRuleSave', draftOf(rule, typed && guideFromText(typed, guide.data)))),
      () => {
        toast.success('Obligation saved.')
        onClose()
      },
    )
  // An empty id means a new obligation, whatever the rights are. None of the fields changes the
  // id, so the title stays the same while somebody types.
  const title = rule.id ? (mayChange ? 'Edit obligation' : 'Obligation') : 'New obligation'
  return (
    <PanelForm
      title={title}
      desc={dueRuleWords(rule)}
      tour={RULE_TOUR}
      {...saving}
      disabled={!rule.t.trim()}
      label="Save obligation"
      busyLabel="Saving…"
      stepTour="re-save"
      info={
        <InfoPopover label="What saving does">
          Adds any new tasks this rule now creates. Existing tasks keep their dates.
        </InfoPopover>
      }
      onSave={mayChange ? save : undefined}
      onClose={onClose}
    >
      <RuleFields rule={rule} disabled={!mayChange} onChange={change} />
      {!guide.data ? (
        <NotLoaded error={guide.error} retry={guide.reload} label="Loading the guide" rows={4} compact />
      ) : mayChange ? (
        <GuideFields text={typed ?? guideToText(guide.data)} onChange={setTyped} />
      ) : (
        <GuideToRead guide={guide.data} />
      )}
    </PanelForm>
  )
}

/** What the form holds of it, without what only its screens count. */
const draftOf = (
  { id, t, cat, auth, rep, rule, opens, shift, remind, owner, law, miss, on }: RuleDraft,
  guide?: ComplianceGuide,
): RuleDraft => ({ id, t, cat, auth, rep, rule, opens, shift, remind, owner, law, miss, on, guide })

interface RuleFieldsProps {
  rule: RuleDraft
  disabled: boolean
  /**
   * Takes just the changed fields; the panel merges them into its draft.
   */
  onChange(change: Partial<RuleDraft>): void
}

/**
 * Depends on the draft and the team but not on the guide, so these fields can be read and edited
 * while the guide is still loading.
 */
function RuleFields({ rule, disabled, onChange }: RuleFieldsProps) {
  const { team } = useCompliance().boot
  // Common props of the plain text fields. The id is "re-" and the field's name, which the htmlFor
  // of the row has to repeat: 't' gives "re-t". Area, shift, owner and due rule have other
  // controls and so their own handlers.
  const text = (field: 't' | 'auth' | 'opens' | 'remind' | 'law' | 'miss') => ({
    id: `re-${field}`,
    disabled,
    value: rule[field],
    // The computed key makes a patch of one field: typing under Law reports an object with law
    // alone.
    onChange: (value: string) => onChange({ [field]: value }),
  })
  // The picker's frequency and code go into the draft as one patch, so a frequency is never stored
  // with the code of another. An empty shift is ignored and the old one stays, while an empty
  // owner is passed on.
  return (
    <>
      <div data-tour="re-name">
        <FormRow label="Obligation" htmlFor="re-t">
          <FormInput {...text('t')} maxLength={160} placeholder="e.g. Fire licence renewal" />
        </FormRow>
        <div className="grid gap-x-4 sm:grid-cols-2">
          <FormRow label="Area" htmlFor="re-cat">
            <AreaSelect
              id="re-cat"
              disabled={disabled}
              value={rule.cat}
              onChange={cat => onChange({ cat })}
            />
          </FormRow>
          <FormRow label="Authority" htmlFor="re-auth">
            <FormInput {...text('auth')} placeholder="NBR, RJSC, DSCC…" />
          </FormRow>
        </div>
      </div>
      <div data-tour="re-when">
        <DueRulePicker
          rep={rule.rep}
          rule={rule.rule}
          disabled={disabled}
          onChange={(rep, code) => onChange({ rep, rule: code })}
        />
      </div>
      <div data-tour="re-more" className="grid gap-x-4 sm:grid-cols-2">
        <FormRow label="If it falls on a weekend or holiday" htmlFor="re-shift">
          <FormSelect
            id="re-shift"
            disabled={disabled}
            options={DUE_SHIFTS}
            value={rule.shift}
            onChange={shift => shift && onChange({ shift: shift as RuleDraft['shift'] })}
          />
        </FormRow>
        <FormRow label="Can start from (optional)" htmlFor="re-opens">
          <FormInput {...text('opens')} placeholder="e.g. Y 07-01" />
        </FormRow>
        <FormRow label="Remind (days before)" htmlFor="re-remind">
          <FormInput {...text('remind')} placeholder="7, 3, 1, 0" />
        </FormRow>
        <FormRow label="Default owner" htmlFor="re-owner">
          <FormSelect
            id="re-owner"
            disabled={disabled}
            placeholder="No one"
            options={team.map(({ id, name }) => [id, name] as const)}
            value={rule.owner}
            onChange={owner => onChange({ owner })}
          />
        </FormRow>
      </div>
      <div data-tour="re-law">
        <FormRow label="Law" htmlFor="re-law">
          <FormInput {...text('law')} placeholder="Act and section" />
        </FormRow>
        <FormRow label="If missed" htmlFor="re-miss">
          <FormTextArea {...text('miss')} placeholder="Penalty or consequence" />
        </FormRow>
      </div>
    </>
  )
}

/**
 * Shows the summary and the steps, each with its heading only if there is something under it. A
 * step gets a link only when safeHttpUrl accepts its address; the link's text is l or, if that is
 * empty, "Open" and the host. The position can serve as key because the list isn't edited here.
 */
const GuideToRead = ({ guide: { summary, steps } }: { guide: ComplianceGuide }) => (
  <div className="text-sm">
    {summary && (
      <>
        <SectionLabel>What this is</SectionLabel>
        <p className="whitespace-pre-line break-words">
          <ObligationLinks text={summary} />
        </p>
      </>
    )}
    {steps.length > 0 && (
      <>
        <SectionLabel>Step by step</SectionLabel>
        <ol className="list-decimal space-y-3 pl-5">
          {steps.map(({ t, d, u, l }, place) => (
            <li key={place}>
              <span className="font-medium">{t}</span>
              {d && <span className="block text-muted">{d}</span>}
              {safeHttpUrl(u) && <OfficialLink href={u}>{l || `Open ${linkHost(u)}`}</OfficialLink>}
            </li>
          ))}
        </ol>
      </>
    )}
  </div>
)
