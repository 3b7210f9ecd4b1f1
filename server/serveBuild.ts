import { readFile, realpath } from 'node:fs/promises'
import { join, sep } from 'node:path'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'

import type { Handler } from 'hono'
import { getMimeType } from 'hono/utils/mime'

/** The bundler puts a digest of the content into these names, so what stands under one never changes. */
const NAMED_BY_CONTENT = /[.-][0-9a-f]{32}(@\dx)?\.\w+$/
const WORTH_COMPRESSING = /\.(js|css|html|json|svg|wasm|ttf)$/

const compress = promisify(gzip)

/** Serves the files of a browser build, and nothing outside its folder. */
export function serveBuild(folder: string): Handler {
  const compressed = new Map<string, Promise<Buffer<ArrayBuffer>>>()

  return async (context) => {
    const path = context.req.path === '/' ? '/index.html' : context.req.path
    const content = await readInside(folder, path)
    if (!content) return context.text('Not found', 404)

    const isLasting = NAMED_BY_CONTENT.test(path)
    context.header('Content-Type', getMimeType(path) ?? 'application/octet-stream')
    context.header('Cache-Control', isLasting ? 'public, max-age=31536000, immutable' : 'no-cache')
    context.header('Vary', 'Accept-Encoding')
    if (!WORTH_COMPRESSING.test(path) || !context.req.header('Accept-Encoding')?.includes('gzip')) {
      return context.body(content)
    }

    const body = compressed.get(path) ?? compress(content)
    if (isLasting) compressed.set(path, body)
    context.header('Content-Encoding', 'gzip')
    return context.body(await body)
  }
}

async function readInside(folder: string, path: string): Promise<Buffer<ArrayBuffer> | undefined> {
  try {
    const file = await realpath(join(folder, decodeURIComponent(path)))
    return file.startsWith((await realpath(folder)) + sep) ? await readFile(file) : undefined
  } catch {
    // Absent, a folder, or no path at all: to the caller these are the same.
    return undefined
  }
}
