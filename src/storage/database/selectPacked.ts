import type { SqlConnection, SqlValue } from '@/platform/sqlite/types'

/**
 * While the script unpacks one slice, SQLite packs the next. In a text above 128 kB, each row would cost twice as much.
 */
const IDS_PER_SLICE = 500

interface Selection {
  table: string
  where: string
  params: readonly SqlValue[]
  /** The first is the row's id. */
  cells: readonly string[]
  /** The cells that may hold her own words. */
  texts: readonly string[]
}

/**
 * Answers what `unpack` makes of each row, in the order of the ids. Thousands of rows arrive several times sooner as
 * JSON text than cell by cell.
 */
export async function selectPacked<T>(
  connection: SqlConnection,
  { table, where, params, cells, texts }: Selection,
  unpack: (cells: readonly SqlValue[]) => T,
): Promise<T[]> {
  const slices = `with recursive slices(start) as (select min(id) from ${table} union
    select (select min(id) from ${table} where id >= start + ${IDS_PER_SLICE}) from slices where start is not null)`
  const pack = (condition: string) => `(select json_group_array(json_array(${cells.join(',')})) from ${table}
    where id >= start and id < start + ${IDS_PER_SLICE} and (${where}) and ${condition})`
  // One Chinese note would double the width of the whole text and slow its decoding. Such rows get their own text.
  const isAscii = `(${texts.map((text) => `length(${text}) is octet_length(${text})`).join(' and ')})`
  const sql = `${slices} select ${pack(isAscii)} as narrow, ${pack(`not ${isAscii}`)} as wide
    from slices where start is not null`

  const unpacked: T[] = []
  await connection.each(sql, [...params, ...params], ({ narrow, wide }) => {
    const rows: [id: number, ...SqlValue[]][] = JSON.parse(String(narrow)).concat(JSON.parse(String(wide)))
    for (const row of rows.sort((a, b) => a[0] - b[0])) unpacked.push(unpack(row))
  })
  return unpacked
}
