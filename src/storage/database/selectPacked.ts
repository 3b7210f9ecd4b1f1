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

/** Each begins at the first id that is not in the one before. */
const listSlices = (table: string) => `with recursive slices(start) as (select min(id) from ${table} union
  select (select min(id) from ${table} where id >= start + ${IDS_PER_SLICE}) from slices where start is not null)`
const isInSlice = `id >= start and id < start + ${IDS_PER_SLICE}`

/**
 * Whether the slices hold every row. Where a damaged block has changed some ids, they pass over the rows behind those
 * without an error.
 */
export async function canPackAll(connection: SqlConnection, table: string): Promise<boolean> {
  const inSlices = `select total((select count(*) from ${table} where ${isInSlice})) from slices`
  const sql = `${listSlices(table)} select (${inSlices}) = (select count(*) from ${table} not indexed) as can`
  const [row] = await connection.all(sql, [])
  return row?.can === 1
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
  const row = `json_array(${cells.join(',')})`
  // One Chinese note would double the width of the whole text and slow its decoding. Such a row only leaves its id here.
  const isAscii = texts.map((text) => `length(${text}) is octet_length(${text})`).join(' and ')
  const pack = `(select json_group_array(case when ${isAscii} then ${row} else ${cells[0]} end) from ${table}
    where ${isInSlice} and (${where}))`

  const unpacked: T[] = []
  const wide = new Map<unknown, number>()
  const sql = `${listSlices(table)} select rows from (select ${pack} as rows from slices where start is not null limit -1) where rows <> '[]'`
  await connection.each(sql, params, ({ rows }) => {
    const packed: (number | string | SqlValue[])[] = JSON.parse(String(rows))
    // Some SQLite may forget on the way through `case` that a text is JSON.
    const entries = packed.map((entry): number | SqlValue[] => (typeof entry === 'string' ? JSON.parse(entry) : entry))
    for (const entry of entries.sort((a, b) => idOf(a) - idOf(b))) {
      if (typeof entry === 'number') wide.set(entry, unpacked.length++)
      else unpacked.push(unpack(entry))
    }
  })
  if (!wide.size) return unpacked

  const ids = JSON.stringify([...wide.keys()])
  const select = `select ${row} as row from ${table} where id in (select value from json_each(?))`
  for (const { row: text } of await connection.all(select, [ids])) {
    const entry: SqlValue[] = JSON.parse(String(text))
    unpacked[wide.get(entry[0])!] = unpack(entry)
  }
  return unpacked
}

const idOf = (entry: number | readonly SqlValue[]) => Number(typeof entry === 'number' ? entry : entry[0])
