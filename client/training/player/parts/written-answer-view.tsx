/*
 * Lets a learner type an answer to a part, counts its words and saves it through the player. The
 * text starts from the unsaved draft if there is one, else from the saved answer. While it differs
 * from what is saved, it is handed to useUnsaved; text that is blank or unchanged hands over
 * undefined instead.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../../../ui/button'
import { FormTextArea } from '../../../ui/form/form-entries'
import type { PartProps } from './part-props'
import { QuestionHead, RubricHint } from './question-head'
import { useUnsaved } from './use-unsaved'

/**
 * Counted in characters after trimming, not in words.
 */
const SHORTEST = 20

export function WrittenAnswerView(props: PartProps) {
  const { part, player, readOnly } = props
  const saved = player.progress?.answers[part.id]?.answer.text ?? ''
  const [text, setText] = useState(player.drafts.current[part.id]?.text ?? saved)
  const trimmed = text.trim()
  // The check is needed because splitting an empty string gives one empty piece, which would count
  // as 1 word.
  const words = trimmed ? trimmed.split(/\s+/).length : 0
  const isSaved = Boolean(saved) && text === saved
  const save = () => player.save(part, { text })
  useUnsaved(props, trimmed && text !== saved ? { text } : undefined)
  return (
    <div className="grid gap-4">
      <QuestionHead part={part} />
      <FormTextArea
        rows={8}
        maxLength={20_000}
        readOnly={readOnly}
        aria-label="Your answer"
        placeholder="Write your answer in English or Bangla."
        value={text}
        onChange={setText}
      />
      <p className="num text-compact text-muted">{words} words</p>
      {!readOnly && (
        <p>
          <Button
            variant={isSaved ? 'outline' : 'default'}
            disabled={player.busy || trimmed.length < SHORTEST || text === saved}
            onClick={save}
          >
            {isSaved && <Check />}
            {isSaved ? 'Saved' : 'Save answer'}
          </Button>
        </p>
      )}
      <RubricHint {...part.data} />
    </div>
  )
}
