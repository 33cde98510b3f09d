/*
 * Lays out the course editor around one builder object, which the header, the columns and the
 * dialogs share, so an edit made in one shows in the others. The middle holds either the
 * certificate panel or the lesson canvas, as showsCertificate says. Lessons, canvas and palette
 * sit inside a single DndContext, because a drag may start in one of them and end in another.
 */
import { DndContext, DragOverlay } from '@dnd-kit/core'
import { useState } from 'react'
import type { BlockType } from '../../../model/training/blocks'
import type { Course } from '../../../model/training/course'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Disclosure } from '../../ui/form/disclosure'
import { FormError } from '../../ui/form/form-error'
import { Palette } from '../../ui/workplace/palette'
import { BLOCK_LIBRARY_GROUPS } from '../blocks/library'
import { AddBlockDialog } from './add-block-dialog'
import { BuilderHeader } from './builder-header'
import { CertificatePanel } from './certificate-panel'
import { CertificateTile } from './certificate-tile'
import { CourseTitleCard } from './course-title-card'
import { LessonCanvas } from './lesson-canvas'
import { LessonList, LessonStrip } from './lesson-list'
import { PublishDialog } from './publish-dialog'
import { RulesDialog } from './rules-dialog'
import { Lifted, useBuilderDrag } from './use-builder-drag'
import { useCourseBuilder } from './use-course-builder'

/** The lessons at the left, the lesson in the middle, and what can be added to it at the right. */
export function CourseBuilder({ course: loaded }: { course: Course }) {
  // The loaded course only seeds the builder. From here on the builder's course is the one to
  // draw, and loaded is read again just to see whether there was an id at the start.
  const builder = useCourseBuilder(loaded)
  const { course, isPreview, error } = builder
  // A course without an id gives no presence key: the && passes the empty id on instead of
  // building "course:" with nothing after it.
  const { people } = usePresence(course.id && `course:${course.id}`)
  // lifted is empty while nothing is held. The overlay stays mounted even then and only its child
  // comes and goes, since dnd-kit needs it in place to play the drop animation.
  const { dragging, lifted, dropAnimation } = useBuilderDrag(builder)
  // Loaded here, once for the header, the tile and the panel. setData goes to the panel as
  // onSettings, so a newly saved signer reaches all three.
  const settings = useLoaded(() => rpc('cert.settings'), [], { live: false })
  const [isRulesOpen, setRulesOpen] = useState(false)
  /** the block before which one is added; empty for the end */
  const [insertAt, setInsertAt] = useState<string>()
  // Both layouts are mounted and CSS picks one by width: below lg the side column hides, and the
  // details disclosure and LessonStrip stand in for it. The details start open for a course that
  // came without an id. The palette goes away in preview and beside the certificate, where there
  // is no block list to add to.
  return (
    <div className="flex h-full flex-col bg-background">
      <BuilderHeader
        signer={settings.data}
        builder={builder}
        people={people}
        onRules={() => setRulesOpen(true)}
      />
      {error && (
        <div className="border-line border-b px-4 py-2 md:px-8">
          <FormError error={error} />
        </div>
      )}
      <DndContext {...dragging}>
        <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain">
          <div className="mx-auto flex max-w-[1480px] items-start gap-8 px-4 py-6 pb-[calc(88px+var(--sa-bottom))] md:px-8">
            <aside className="sticky top-0 grid w-72 shrink-0 gap-6 max-lg:hidden">
              <CourseTitleCard builder={builder} />
              <LessonList builder={builder} />
              <CertificateTile builder={builder} settings={settings.data} />
            </aside>
            <div className="min-w-0 grow">
              <div className="mb-5 grid gap-4 lg:hidden">
                <Disclosure card title="Course details" defaultOpen={!loaded.id}>
                  <CourseTitleCard builder={builder} />
                </Disclosure>
                <LessonStrip builder={builder} />
              </div>
              {builder.showsCertificate ? (
                <CertificatePanel builder={builder} settings={settings.data} onSettings={settings.setData} />
              ) : (
                <LessonCanvas builder={builder} onInsert={setInsertAt} />
              )}
            </div>
            {!(isPreview || builder.showsCertificate) && (
              <Palette
                title="Blocks"
                tip="Drag a tile into the lesson, or click it to add it at the end."
                tour="cb-library"
                groups={BLOCK_LIBRARY_GROUPS}
                onPick={kind => builder.addBlock(kind as BlockType)}
              />
            )}
          </div>
        </div>
        <DragOverlay dropAnimation={dropAnimation}>{lifted && <Lifted {...lifted} />}</DragOverlay>
      </DndContext>
      <AddBlockDialog builder={builder} before={insertAt} onOpen={setInsertAt} />
      <RulesDialog builder={builder} open={isRulesOpen} onClose={() => setRulesOpen(false)} />
      <PublishDialog builder={builder} />
    </div>
  )
}
