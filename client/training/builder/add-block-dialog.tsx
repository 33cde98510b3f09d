/*
 * Offers the block library in a dialog, together with the floating button that opens it on
 * narrower screens. The parent holds `before`, which both opens the dialog and says where the new
 * block goes. Picking a kind adds it to the builder's current lesson and closes the dialog.
 */
import { Plus } from 'lucide-react'
import type { BlockType } from '../../../model/training/blocks'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { KindGrid } from '../../ui/workplace/palette'
import { BLOCK_LIBRARY_GROUPS } from '../blocks/library'
import type { CourseBuilder } from './use-course-builder'

interface AddBlockDialogProps {
  /**
   * Supplies the current lesson and adds the block; its preview and certificate views hide the
   * floating button.
   */
  builder: CourseBuilder
  /** the block before which it goes, or empty for the lesson's end; nothing while it's closed */
  before: string | undefined
  /**
   * Called with an id or an empty text to open, and without an argument to close. The two must
   * stay apart, as an empty text is falsy but still means open.
   */
  onOpen(before?: string): void
}

/** The library to tap; its button floats where the library itself has no room. */
export const AddBlockDialog = ({ builder, before, onOpen }: AddBlockDialogProps) => (
  <>
    {!(builder.isPreview || builder.showsCertificate) && (
      <Button
        data-tour="cb-library"
        className="fixed right-4 bottom-[calc(16px+var(--sa-bottom))] z-20 shadow-float lg:hidden"
        onClick={() => onOpen('')}
      >
        <Plus />
        Add a block
      </Button>
    )}
    <FormModal
      open={before !== undefined}
      onClose={() => onOpen()}
      wide
      title="Add a block"
      desc={`To “${builder.lesson.t || 'this lesson'}”`}
    >
      {BLOCK_LIBRARY_GROUPS.map(({ title, hint, kinds }) => (
        <section key={title}>
          <h3 className="font-medium text-compact">{title}</h3>
          <p className="mb-2 text-compact text-muted">{hint}</p>
          <KindGrid
            kinds={kinds}
            onPick={kind => {
              // KindGrid hands back its kind as a wider type; the cast holds because the groups
              // are built from lists of BlockType.
              builder.addBlock(kind as BlockType, builder.lesson.id, before)
              onOpen()
            }}
          />
        </section>
      ))}
    </FormModal>
  </>
)
