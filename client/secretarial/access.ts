import type { BootUser } from '../../model/shell/boot'

/** Whoever keeps the company book, or may look up its papers. */
export const mayReadBook = ({ compliance = [] }: Pick<BootUser, 'compliance'>) =>
  compliance.includes('secretarial') || compliance.includes('records')
