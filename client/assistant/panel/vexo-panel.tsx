import { useVexo } from '../../core/vexo'
import type { VexoPanelProps } from '../entry/panel-host'

/** The conversation beside the page. */
export function VexoPanel(_: VexoPanelProps) {
  const vexo = useVexo()
  if (!vexo?.open) return null
  return (
    <aside
      aria-label="Vexo"
      data-vexo-panel=""
      className="quiet-scroll w-[400px] shrink-0 overflow-y-auto border-line border-l bg-card p-4 max-lg:fixed max-lg:inset-y-0 max-lg:right-0 max-lg:z-40 max-lg:w-full"
    >
      {vexo.msgs.map(({ id, text }) => (
        <p key={id} className="mb-3 whitespace-pre-wrap">
          {text}
        </p>
      ))}
    </aside>
  )
}
