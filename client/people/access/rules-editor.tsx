/*
 * Edits one set of access rules as a draft inside a dialog. Each SectionRules hands back a whole
 * new set, which replaces the draft, and nothing is sent until Save passes the draft and the
 * starting rules to onSave. The list of sections is undefined while it loads and empty when that
 * failed, and each case shows its own block. The search box narrows the sections and unfolds those
 * that remain.
 */
import { Info } from 'lucide-react'
import { useState } from 'react'
import { type AccessRules, NO_RULES } from '../../../model/access'
import { normText } from '../../../model/words'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormModal } from '../../ui/form/form-modal'
import { LoadingBlock } from '../../ui/form/loading-block'
import { Spinner } from '../../ui/spinner'
import { findActions, rulesSummary, sameRules } from './rules'
import { SectionRules } from './section-rules'
import { useAccessActions } from './use-access-actions'

export interface RulesEditorProps {
  open: boolean
  title: string
  desc: string
  value?: AccessRules
  /** of the person's role: shown underneath, never changed */
  base?: AccessRules
  onClose(): void
  /** answers whether it was kept; the editor closes then */
  onSave(rules: AccessRules, before: AccessRules): Promise<boolean>
}

/** Sets section by section, and action by action, what a person or everyone on a role may do. */
export function RulesEditor({
  open,
  title,
  desc,
  value = NO_RULES,
  base = NO_RULES,
  onClose,
  onSave,
}: RulesEditorProps) {
  const sections = useAccessActions()
  // Fixed at the first render. If value changes while the dialog is open, the comparison for Save
  // and the `before` sent along still refer to what the user started from.
  const [before] = useState(value)
  const [rules, setRules] = useState(before)
  const [search, setSearch] = useState('')
  // Holds one section key, so unfolding a section folds the previous one. While a search runs,
  // every section shown is open regardless of this.
  const [unfolded, setUnfolded] = useState('')
  // While true, the buttons are disabled and the modal's own close is ignored, so the editor can't
  // disappear before the answer is known.
  const [saving, setSaving] = useState(false)
  // Normalised in the same way as the action texts and section labels it is compared with.
  const query = normText(search)

  const save = async () => {
    setSaving(true)
    // onSave must resolve to false on failure rather than reject, since the line below is what
    // unlocks the dialog again.
    const isKept = await onSave(rules, before)
    setSaving(false)
    // On false the dialog stays open with the draft intact, so the user can try again.
    if (isKept) onClose()
  }

  return (
    <FormModal open={open} onClose={() => saving || onClose()} size="lg" title={title} desc={desc}>
      <FormInput
        type="search"
        aria-label="Find an action"
        placeholder="Find an action: delete lead, approve leave, send letter…"
        value={search}
        onChange={setSearch}
      />
      {!sections && <LoadingBlock />}
      {sections?.length === 0 && (
        <FormError error="The sections didn't load. Close this and open it again." />
      )}
      <div className="grid gap-2">
        {sections?.map(section => {
          // An empty query matches every action, so without a search each section gets its full
          // list.
          const found = findActions(section, query)
          // A section also stays when just its label matches, which keeps its level within reach.
          // The label must contain the whole query in one piece, whereas actions are matched word
          // by word.
          if (!found.length && !normText(section.label).includes(query)) return null
          return (
            <SectionRules
              key={section.key}
              section={section}
              found={found}
              isOpen={Boolean(query) || unfolded === section.key}
              onToggle={() => setUnfolded(unfolded === section.key && !query ? '' : section.key)}
              rules={rules}
              base={base}
              onChange={setRules}
            />
          )
        })}
      </div>
      <p className="flex gap-2 text-compact text-muted">
        <Info className="mt-px size-4 shrink-0" aria-hidden="true" />
        The server checks this on every action, for the app and for Claude alike. Switching things off never
        shows anyone more; raising a section lets them act as a Manager or People admin in that section only.
      </p>
      <DialogFooter>
        {rulesSummary(rules) && (
          <Button variant="ghost" className="sm:mr-auto" disabled={saving} onClick={() => setRules(NO_RULES)}>
            Back to their role
          </Button>
        )}
        <Button variant="outline" disabled={saving} onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={saving || sameRules(rules, before)} onClick={save}>
          {saving && <Spinner />}
          Save
        </Button>
      </DialogFooter>
    </FormModal>
  )
}
