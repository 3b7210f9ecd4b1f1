import type { SqlConnection, SqlValue } from '@/platform/sqlite/types'

interface Selection {
  /** The first is the row's id. */
  cells: readonly string[]
  /** Those of the cells that may hold her own words. */
  texts: readonly string[]
  /** What follows "from". */
  source: string
}

/** The rows by id. As JSON text, thousands of them arrive several times sooner than cell by cell. */
export async function selectPacked(
  connection: SqlConnection,
  { cells, texts, source }: Selection,
  params: readonly SqlValue[],
): Promise<SqlValue[][]> {
  // One Chinese note would double the width of the whole text and slow its decoding, so such rows travel apart.
  const isAscii = texts.map((text) => `length(${text}) is octet_length(${text})`).join(' and ')
  const pack = (condition: string) => `json_group_array(json_array(${cells.join(',')})) filter (where ${condition})`
  const [row] = await connection.all(
    `select ${pack(isAscii)} as narrow, ${pack(`not (${isAscii})`)} as wide from ${source}`,
    params,
  )
  const rows: SqlValue[][] = JSON.parse(String(row?.narrow)).concat(JSON.parse(String(row?.wide)))
  return rows.sort((a, b) => Number(a[0]) - Number(b[0]))
}
