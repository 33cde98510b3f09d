/** What stands on a certificate, in words that can be read on a phone and copied. */
export const FactList = ({ facts }: { facts: [label: string, value: string][] }) => (
  <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-6 gap-y-2 rounded-lg border border-line bg-card p-4 text-sm">
    {facts.map(
      ([label, value]) =>
        value && (
          <div key={label} className="contents">
            <dt className="text-muted">{label}</dt>
            <dd className="num">{value}</dd>
          </div>
        ),
    )}
  </dl>
)
