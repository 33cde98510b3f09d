import type { UndoPlan } from '../../model/undo/methods'

/** What undoing does, what stays, and what comes next. */
export function UndoEffects({ plan: { will, stays, then } }: { plan: UndoPlan }) {
  return (
    <div className="space-y-3 text-sm">
      <Effects title="This will" items={will} />
      <Effects title="Stays as it is" items={stays} />
      {then && <p className="text-muted">{then}</p>}
    </div>
  )
}

function Effects({ title, items }: { title: string; items: string[] }) {
  if (!items.length) return null
  return (
    <section>
      <h3 className="font-medium">{title}</h3>
      <ul className="mt-1 list-disc space-y-1 pl-5 text-muted">
        {items.map(item => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    </section>
  )
}
