/*
 * Shows the letter templates by group, to write a letter from one or, for those who may edit, to
 * change the wording, add a template or open the settings. The library comes from the parent and
 * is not copied: the component's own state says only whether hidden letters are shown and which
 * dialog is open. After a save, onChanged has the parent read the library again, and the new list
 * arrives through the props.
 */
import { Plus, Settings2 } from 'lucide-react'
import { useState } from 'react'
import type { LetterLibrary, LetterTemplate } from '../../../model/letters/letter'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { LinkButton } from '../../ui/form/link-button'
import { LetterSettingsDialog } from './settings/letter-settings-dialog'
import { TemplateCard } from './template-card'
import { LetterTemplateEditor } from './template-editor/letter-template-editor'

interface LetterTemplateListProps {
  library: LetterLibrary
  /** reads the library again */
  onChanged(): void
  /** makes a letter from a template */
  onUse(template: LetterTemplate): void
}

/** All letters a company can write, to use one or to change its wording. */
export function LetterTemplateList({ library, onChanged, onUse }: LetterTemplateListProps) {
  const { templates, groups, canEdit } = library
  const [showsHidden, setShowsHidden] = useState(false)
  // Has three cases: undefined for no editor, 'new' for a blank one, or the template to change.
  // 'new' is needed because undefined already means closed; the editor itself is given undefined
  // for a new template.
  const [edited, setEdited] = useState<LetterTemplate | 'new'>()
  const [isSettingUp, setSettingUp] = useState(false)
  // Counted over all templates and not over those shown, so the link to hide them again stays
  // while they are visible. With 30 templates and 4 hidden the text above says 26 in both views.
  const hidden = templates.filter(template => template.hidden).length
  const shown = showsHidden ? templates : templates.filter(template => !template.hidden)

  return (
    <>
      <div className="mb-6 flex flex-wrap items-center gap-3">
        <p className="min-w-0 grow basis-80 text-muted text-sm">
          {plural(templates.length - hidden, 'letter')}, written for Bangladesh and the Labour Act. Change any
          wording, or write your own.
        </p>
        {canEdit && (
          <>
            <Button variant="outline" onClick={() => setSettingUp(true)}>
              <Settings2 />
              Letter settings
            </Button>
            <Button variant="outline" onClick={() => setEdited('new')}>
              <Plus />
              New template
            </Button>
          </>
        )}
      </div>
      {groups.map(({ id, label }) => {
        // Filters the shown letters, so a group whose letters are all hidden loses its heading as
        // well and gets it back when hidden letters are shown. The order of the groups is the
        // library's.
        const letters = shown.filter(({ grp }) => grp === id)
        return (
          letters.length > 0 && (
            <section key={id} className="mb-8">
              <h2 className="mb-3 font-semibold text-base">{label}</h2>
              <div className="grid gap-3 sm:grid-cols-2 xl:grid-cols-3">
                {letters.map(template => (
                  <TemplateCard
                    key={template.key}
                    template={template}
                    onEdit={canEdit ? () => setEdited(template) : undefined}
                    onUse={() => onUse(template)}
                  />
                ))}
              </div>
            </section>
          )
        )
      })}
      {hidden > 0 && (
        <p className="text-sm">
          <LinkButton quiet onClick={() => setShowsHidden(!showsHidden)}>
            {showsHidden ? 'Hide the hidden letters' : `Show ${plural(hidden, 'hidden letter')}`}
          </LinkButton>
        </p>
      )}
      <DialogFor value={edited}>
        {(template, open) => (
          <LetterTemplateEditor
            open={open}
            library={library}
            template={template === 'new' ? undefined : template}
            onClose={() => setEdited(undefined)}
            onSaved={() => {
              // Closes the editor before the library is read again, so it does not stay open on
              // the template as it was before the save.
              setEdited(undefined)
              onChanged()
            }}
          />
        )}
      </DialogFor>
      <LetterSettingsDialog
        open={isSettingUp}
        library={library}
        onClose={() => setSettingUp(false)}
        onChanged={onChanged}
      />
    </>
  )
}
