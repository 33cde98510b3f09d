import { type ComponentType, lazy } from 'react'
import type { JobEditor } from './use-job-editor'

export interface JobTabProps {
  editor: JobEditor
}

const tab = (label: string, load: () => Promise<ComponentType<JobTabProps>>) => ({
  label,
  Content: lazy(() => load().then(Content => ({ default: Content }))),
})

/** In the order in which a job is written. */
export const EDITOR_TABS = {
  details: tab('Details', () => import('./details/details-tab').then(({ DetailsTab }) => DetailsTab)),
  form: tab('Form', () => import('./form/form-tab').then(({ FormTab }) => FormTab)),
  review: tab('Review', () => import('./review/review-tab').then(({ ReviewTab }) => ReviewTab)),
}
export type EditorTab = keyof typeof EDITOR_TABS

export const isEditorTab = (id?: string): id is EditorTab => Boolean(id && Object.hasOwn(EDITOR_TABS, id))
