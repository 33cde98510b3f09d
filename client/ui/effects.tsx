/**
 * Renders a titled list of strings, or nothing when there are none; each string is its own key, so
 * they must differ.
 */
interface EffectsProps {
  title: string
  items: string[]
}

/** What a step does, or leaves alone. */
export function Effects({ title, items }: EffectsProps) {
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
