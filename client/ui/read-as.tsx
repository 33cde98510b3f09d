import type { ReactNode } from 'react'

/** For what is drawn short, with figures and signs: read out in full. */
export const ReadAs = ({ text, children }: { text: string; children: ReactNode }) => (
  <>
    <span className="sr-only">{text}</span>
    <span aria-hidden="true" className="contents">
      {children}
    </span>
  </>
)
