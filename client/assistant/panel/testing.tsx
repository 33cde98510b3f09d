import { type ReactNode, useState } from 'react'
import { vi } from 'vitest'
import type { VexoTask } from '../../../model/assistant/conversation'
import { fakeScreen, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext } from '../../core/vexo'

/** The assistant around a part of its panel; what is typed and taken along stays, as in the app. */
export function VexoAround({ parts, children }: { parts?: Partial<Vexo>; children: ReactNode }) {
  const [draft, setDraft] = useState(parts?.draft ?? '')
  const [attached, setAttached] = useState<VexoTask | undefined>(parts?.attached)
  return (
    <VexoContext value={fakeVexo({ ...parts, draft, setDraft, attached, setAttached })}>
      {children}
    </VexoContext>
  )
}

/** A window of this width, worked with fingers or with a mouse. */
export function fakeDevice({ width = 1280, isTouch = false } = {}) {
  fakeScreen(width)
  vi.stubGlobal('innerWidth', width)
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: query.includes('coarse')
      ? isTouch
      : width >= Number(/min-width: (\d+)px/.exec(query)?.[1] ?? Number.POSITIVE_INFINITY),
    addEventListener() {},
    removeEventListener() {},
  }))
}
