/** What the pickers of statements offer. */
export const STATEMENT_FILES = '.pdf,.csv,.xlsx'
