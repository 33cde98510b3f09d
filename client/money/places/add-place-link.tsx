/*
 * Shows a link that opens the add-account sheet over the form it sits in. Each close the sheet
 * reports hides it and then calls onAdded, cancelled or saved, so onAdded must cope with nothing
 * new.
 */
import { useState } from 'react'
import type { PlaceKind } from '../../../model/money/place'
import { LinkButton } from '../../ui/form/link-button'
import { AddPlaceSheet } from './add-place-sheet'

interface AddPlaceLinkProps {
  kind: PlaceKind
  onAdded(): void
  children: string
}

/** Adds the account that a form lacks, without leaving it. */
export function AddPlaceLink({ kind, onAdded, children }: AddPlaceLinkProps) {
  const [adding, setAdding] = useState(false)
  const close = () => {
    setAdding(false)
    onAdded()
  }
  return (
    <>
      <LinkButton onClick={() => setAdding(true)}>{children}</LinkButton>
      <AddPlaceSheet open={adding} onClose={close} kind={kind} />
    </>
  )
}
