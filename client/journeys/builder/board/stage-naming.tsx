import { useEffect, useState } from 'react'
import type { JourneyStage } from '../../../../model/journeys/journey'
import { Button } from '../../../ui/button'
import { focusByKey } from '../../../ui/focus-restore'
import { FormInput } from '../../../ui/form/form-entries'
import { LONGEST_STAGE_HINT, LONGEST_STAGE_NAME } from '../change-stages'
import type { JourneyBuilder } from '../use-journey-builder'

/** By which its field is found, once the menu that asked for it has closed. */
export const nameKey = (stage: string) => `name:${stage}`

/** Stands in place of a stage's name while that is written. */
export function StageNaming({ stage, builder }: { stage: JourneyStage; builder: JourneyBuilder }) {
  const [name, setName] = useState(stage.t)
  const [hint, setHint] = useState(stage.hint)
  // the stage's menu takes the place of the fields, and their focus
  useEffect(() => () => void setTimeout(focusByKey, 0, stage.id), [stage.id])
  return (
    <form
      className="grid gap-2"
      onSubmit={event => {
        event.preventDefault()
        builder.renameStage(stage.id, name, hint)
      }}
      onKeyDown={event => {
        if (event.key !== 'Escape') return
        // the open step stays open
        event.stopPropagation()
        builder.show({ renamed: '' })
      }}
    >
      <FormInput
        autoFocus
        data-focus={nameKey(stage.id)}
        aria-label="Stage name"
        value={name}
        maxLength={LONGEST_STAGE_NAME}
        onFocus={event => event.target.select()}
        onChange={setName}
      />
      <FormInput
        aria-label="What the stage is for"
        placeholder="What it's for (a few words)"
        value={hint}
        maxLength={LONGEST_STAGE_HINT}
        onChange={setHint}
      />
      <Button type="submit" size="sm" className="justify-self-start">
        Done
      </Button>
    </form>
  )
}
