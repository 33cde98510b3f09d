/*
 * Draws somebody's avatar with a pencil badge as one button, and holds the open state of the
 * chooser dialog that it brings up.
 */
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { Avatar } from '../../ui/avatar'
import { CharacterChooser } from './character-chooser'

/**
 * The person is spread onto Avatar, so a field added here reaches it as a prop too.
 */
interface PictureButtonProps {
  person: { id: string; name: string }
  isOwn: boolean
}

/** Somebody's face, which opens how to change it. */
export function PictureButton({ person, isOwn }: PictureButtonProps) {
  const [open, setOpen] = useState(false)
  // The chooser sits beside the button, not in it: React events bubble through the component tree,
  // so clicks in a nested dialog could open it again.
  return (
    <>
      <button
        type="button"
        title={isOwn ? 'Choose your character' : 'Choose their character'}
        aria-label={isOwn ? 'Choose your character' : `Choose ${person.name}'s character`}
        onClick={() => setOpen(true)}
        className="relative shrink-0 rounded-full"
      >
        <Avatar {...person} size={64} />
        <span className="absolute -right-0.5 -bottom-0.5 grid size-6 place-items-center rounded-full border border-line bg-card text-muted">
          <Pencil className="size-3" aria-hidden="true" />
        </span>
      </button>
      <CharacterChooser open={open} person={person} isOwn={isOwn} onClose={() => setOpen(false)} />
    </>
  )
}
