import { createWriteStream, mkdtempSync, rmSync } from 'node:fs'
import { mkdir, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import type { MultipartFile } from '@fastify/multipart'
import { Refusal } from './replies'

/** The uploaded files of one run. */
export class FileStore {
  readonly folder = mkdtempSync(join(tmpdir(), 'mall-uploads-'))

  /** Keys are folders and a file name; what could lead out of the folder is no key. */
  async save(key: string, file: MultipartFile) {
    const named = key.split('/').every(part => part !== '' && !part.startsWith('.') && !/[\\\0]/.test(part))
    if (!named) throw new Refusal('文件名不合法')
    const path = join(this.folder, key)
    await mkdir(dirname(path), { recursive: true })
    await pipeline(file.file, createWriteStream(path))
    if (!file.file.truncated) return
    await rm(path)
    throw new Refusal('文件过大')
  }

  close() {
    rmSync(this.folder, { recursive: true, force: true })
  }
}
