import { type ComponentType, lazy } from 'react'
import type { JobEditor } from './use-job-editor'

export interface JobTabProps {
  editor: JobEditor
}

const tab = (label: string, load: () => Promise<ComponentType<JobTabProps>>, isToLookAt = false) => ({
  label,
  /** whoever may not change the job can still use all of it */
  isToLookAt,
  Content: lazy(() => load().then(Content => ({ default: Content }))),
})

/** In the order in which a job is written. */
export const EDITOR_TABS = {
  details: tab('Details', () => import('./details/details-tab').then(({ DetailsTab }) => DetailsTab)),
  form: tab('Form', () => import('./form/form-tab').then(({ FormTab }) => FormTab)),
  steps: tab('Steps', () => import('./steps/steps-tab').then(({ StepsTab }) => StepsTab)),
  contract: tab('Contract', () => import('./contract/contract-tab').then(({ ContractTab }) => ContractTab)),
  courses: tab('Onboarding', () =>
    import('./onboarding/onboarding-tab').then(({ OnboardingTab }) => OnboardingTab),
  ),
  review: tab('Review', () => import('./review/review-tab').then(({ ReviewTab }) => ReviewTab)),
  links: tab('Links', () => import('./links/links-tab').then(({ LinksTab }) => LinksTab)),
  preview: tab('Preview', () => import('./preview/preview-tab').then(({ PreviewTab }) => PreviewTab), true),
}
export type EditorTab = keyof typeof EDITOR_TABS

export const isEditorTab = (id?: string): id is EditorTab => Boolean(id && Object.hasOwn(EDITOR_TABS, id))
