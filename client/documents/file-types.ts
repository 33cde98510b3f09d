/** What documents and the papers in records may be, as file inputs take it. */
export const DOCUMENT_FILE_TYPES = '.pdf,.png,.jpg,.jpeg,.webp,.doc,.docx,.xls,.xlsx,.csv,.txt'
