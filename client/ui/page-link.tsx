import { useApp } from '../core/app-context'

/** A quiet way to another page, at the end of a heading. */
export function PageLink({
  page,
  params,
  children,
}: {
  page: string
  params?: Record<string, string>
  children: string
}) {
  const { go } = useApp()
  return (
    <button
      type="button"
      className="hit font-medium text-violet-ink hover:underline"
      onClick={() => go(page, params)}
    >
      {children}
    </button>
  )
}
