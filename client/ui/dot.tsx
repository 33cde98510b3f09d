/** Before a state in words, in their colour. */
export const Dot = () => <span aria-hidden="true" className="size-2 rounded-full bg-current" />
