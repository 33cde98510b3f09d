/** A table as a screen hands it out: the first row names the columns, an empty row is a blank line. */
export type RowTable = (string | number | null | undefined)[][]
