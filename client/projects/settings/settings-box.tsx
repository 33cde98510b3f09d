import type { ReactNode } from 'react'

/** A part of a form with a title and a line about it. */
export const SettingsBox = ({
  title,
  about,
  children,
}: {
  title: string
  about?: string
  children: ReactNode
}) => (
  <section className="grid gap-3 rounded-lg border border-line p-3.5">
    <header>
      <h3 className="font-medium text-sm">{title}</h3>
      {about && <p className="text-compact text-muted">{about}</p>}
    </header>
    {children}
  </section>
)
