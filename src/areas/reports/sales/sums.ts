/** The sum of a column as it stands in the table; a text that does not begin with a number counts as 0. */
export const sum = <T>(rows: T[], field: keyof T) =>
  rows.reduce((all, row) => all + (parseFloat(String(row[field])) || 0), 0).toFixed(2)
