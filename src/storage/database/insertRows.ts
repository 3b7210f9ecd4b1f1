import type { SqlConnection, SqlResult, SqlValue } from '@/platform/sqlite/types'

/**
 * Completes `insert into … (columns)` with at least one row, and writes the rows in their order. Each bound value costs
 * time on the thread that draws. So a value that all rows share, such as their user, is bound once.
 */
export function insertRows(
  connection: SqlConnection,
  statement: string,
  rows: readonly (readonly SqlValue[])[],
): Promise<SqlResult> {
  const first = rows[0]!
  const places = first.map((_, place) => place)
  const varying = places.filter((place) => rows.some((row) => row[place] !== first[place]))
  if (!varying.length) return connection.run(`${statement} values ${toMarks(rows, places)}`, rows.flat())

  // SQLite names the columns of a list of values "column1", "column2" and so on.
  const cells = places.map((place) => (varying.includes(place) ? `column${varying.indexOf(place) + 1}` : '?'))
  const values = first.filter((_, place) => !varying.includes(place))
  rows.forEach((row) => varying.forEach((place) => values.push(row[place] ?? null)))
  return connection.run(`${statement} select ${cells.join(',')} from (values ${toMarks(rows, varying)})`, values)
}

function toMarks(rows: readonly unknown[], columns: readonly unknown[]): string {
  const row = `(${columns.map(() => '?').join(',')})`
  return rows.map(() => row).join(',')
}
