/** Whether something failed for want of room; SQLite calls it an I/O error where it can't even open a file. */
export const isDiskFull = (error: unknown) =>
  ['SQLITE_FULL', 'SQLITE_IOERR_SHMSIZE', 'ENOSPC', 'EDQUOT'].includes(
    (error as { code?: string } | undefined)?.code ?? '',
  )
