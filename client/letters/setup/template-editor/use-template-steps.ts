import { toast } from 'sonner'
import type { LetterTemplate } from '../../../../model/letters/letter'
import type { TemplateDraft } from '../../../../model/letters/setup-methods'
import { rpc } from '../../../core/rpc'
import { ask } from '../../../ui/ask'
import { useStep } from '../../../ui/form/use-saving'

/** What can be done with the template that is open; each of them ends with it saved. */
export function useTemplateSteps(
  template: LetterTemplate | undefined,
  draft: TemplateDraft,
  onSaved: () => void,
) {
  const { busy, step } = useStep()
  const finish = async (name: string, work: () => Promise<unknown>, done: string) => {
    if (!(await step(name, work))) return
    toast.success(done)
    onSaved()
  }
  const key = template?.key ?? ''

  return {
    busy,
    save: () =>
      finish(
        'save',
        () => rpc('docs.template.save', draft),
        template ? 'Template saved. New letters use it.' : 'Template added.',
      ),
    copy: () => {
      const { key: _key, ...copied } = draft
      const name = `${draft.name.slice(0, LONGEST_NAME - COPY.length)}${COPY}`
      return finish(
        'copy',
        () => rpc('docs.template.save', { ...copied, name, grp: 'other' }),
        'Copied. Find it under Your own.',
      )
    },
    hide: () =>
      finish(
        'hide',
        () => rpc('docs.template.hide', key, !template?.hidden),
        template?.hidden ? 'Shown again.' : 'Hidden. It no longer appears when making a letter.',
      ),
    reset: async () => {
      if (!template || !(await ask(questionOf(template)))) return
      await finish(
        'reset',
        () => rpc('docs.template.reset', key),
        template.builtin ? "Back to VexoKX's wording." : 'Template deleted.',
      )
    },
  }
}

const COPY = ' (copy)'
export const LONGEST_NAME = 80

const questionOf = ({ builtin, name }: LetterTemplate) =>
  builtin
    ? {
        title: 'Go back to the original wording?',
        body: "Your company's changes to this template are thrown away. Letters already issued stay as they were.",
        confirm: 'Use the original',
        tone: 'warn' as const,
      }
    : {
        title: `Delete ${name}?`,
        body: 'It goes for good. Letters already issued from it stay in the register. To keep it but stop using it, hide it instead.',
        confirm: 'Delete template',
        tone: 'danger' as const,
      }
