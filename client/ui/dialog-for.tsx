import { Fragment, type ReactNode, useState } from 'react'

interface DialogForProps<Value> {
  /** none closes it */
  value: Value | undefined
  children(value: Value, open: boolean): ReactNode
}

/** A dialog about one thing: it keeps showing it while it closes, and starts afresh each time it opens. */
export function DialogFor<Value>({ value, children }: DialogForProps<Value>) {
  const [state, setState] = useState({ shown: value, open: false, openings: 0 })
  const open = value !== undefined
  if (open !== state.open || (open && value !== state.shown))
    setState({
      shown: value ?? state.shown,
      open,
      openings: state.openings + (open && !state.open ? 1 : 0),
    })
  return state.shown && <Fragment key={state.openings}>{children(state.shown, state.open)}</Fragment>
}
