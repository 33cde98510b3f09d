import { Sparkles } from 'lucide-react'
import { useState } from 'react'
import type { DocumentsBoot } from '../../../../model/documents/hub'
import { Button } from '../../../ui/button'
import { useIsPhone } from '../../../ui/use-media'
import { SortSheet } from './sort-sheet'

interface SortWithVexoProps {
  /** all that wait, without them */
  ids?: string[]
  boot: DocumentsBoot
  /** the sheet closed after something changed */
  onDone(): void
  label?: string
  size?: 'sm' | 'default'
  /** hides the button alone: what is open stays when its last document is filed */
  show?: boolean
}

/** Lets somebody approve what was read from documents, many at once. */
export function SortWithVexo({
  ids,
  boot,
  onDone,
  label = 'Sort with Vexo',
  size,
  show = true,
}: SortWithVexoProps) {
  const [openings, setOpenings] = useState(0)
  const [isOpen, setOpen] = useState(false)
  const isPhone = useIsPhone()
  return (
    <>
      {show && (
        <Button
          variant="outline"
          size={size}
          onClick={() => {
            setOpenings(openings + 1)
            setOpen(true)
          }}
        >
          <Sparkles />
          {isPhone ? 'Sort' : label}
        </Button>
      )}
      {openings > 0 && (
        <SortSheet
          key={openings}
          ids={ids}
          boot={boot}
          open={isOpen}
          onClose={hasChanged => {
            setOpen(false)
            if (hasChanged) onDone()
          }}
        />
      )}
    </>
  )
}
