import { useEffect, useRef } from 'react'
import { FileInput } from '../../ui/form/file-input'
import { type ProofItem, proofFromFile } from './proof-item'

/** Opens the camera as soon as it is there; without a picture the entry goes on as any other. */
export function FirstReceipt({ onTaken }: { onTaken(receipt: ProofItem): void }) {
  const camera = useRef<HTMLInputElement>(null)
  useEffect(() => camera.current?.click(), [])
  return (
    <FileInput
      ref={camera}
      hidden
      accept="image/*,application/pdf"
      capture="environment"
      onPick={([file]) => onTaken(proofFromFile(file, 'receipt'))}
    />
  )
}
