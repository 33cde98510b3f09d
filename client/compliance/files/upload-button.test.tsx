/*
 * Checks that the full text of each upload button, hidden part included, names its paper exactly
 * once.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { ComplianceContext } from '../data/use-compliance'
import { UploadButton } from './upload-button'

test('of several buttons to upload, each says for which paper, and says it once', () => {
  // A partial boot is enough, since rendering the buttons uploads nothing.
  const boot = { files: [], maxMb: 15 } as Partial<ComplianceBoot> as ComplianceBoot
  const paper = (doc: string) => ({ task: 'company', doc, step: -1 })
  render(
    <ComplianceContext value={{ boot, nameOf: () => '', openTask() {}, setOverlay() {} }}>
      <UploadButton label="Upload" to={paper('Trade licence')} />
      <UploadButton label="Upload: Signed minutes" to={paper('Signed minutes')} />
      <UploadButton label="Upload a document" to={paper('')} />
    </ComplianceContext>,
  )
  // The first label lacks its paper, so hidden text adds it; the second already contains it; the
  // third has an empty doc and adds nothing.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual([
    'Upload: Trade licence',
    'Upload: Signed minutes',
    'Upload a document',
  ])
})
