import type { MultipartFile } from '@fastify/multipart'
import type { FastifyRequest } from 'fastify'
import { createWriteStream, mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { link, mkdir, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { originOf } from './input'
import { Refusal } from './replies'
import type { Session } from './session'

/** What a key's own fault makes the file system say. */
const keyFaults: Record<string, string> = {
  EEXIST: '文件已存在',
  ENOTDIR: '文件名不合法',
  ENAMETOOLONG: '文件名过长',
}

const isKey = (key: string) =>
  key.split('/').every(part => part !== '' && !part.startsWith('.') && !/[\\\0]/.test(part))

type Sender = Pick<Session, 'userType' | 'id'>

/** The uploaded files of one run. */
export class FileStore {
  private home = mkdtempSync(join(tmpdir(), 'mall-uploads-'))
  readonly folder = join(this.home, 'whole')
  private parts = join(this.home, 'parts')
  private senders = new Map<string, Sender | undefined>()
  private lastPart = 0

  constructor() {
    for (const folder of [this.folder, this.parts]) mkdirSync(folder)
  }

  /** Keys are folders and a file name; what could lead out of the folder is no key. */
  async save(key: string, { file }: MultipartFile, sender: Sender | undefined) {
    if (!isKey(key)) throw new Refusal('文件名不合法')
    const part = join(this.parts, String(++this.lastPart))
    try {
      await pipeline(file, createWriteStream(part))
      if (file.truncated) throw new Refusal('文件过大')
      const path = join(this.folder, key)
      await mkdir(dirname(path), { recursive: true })
      // A link, unlike a renamed file, never takes another file's place.
      await link(part, path)
      this.senders.set(key, sender)
    } catch (error) {
      if (file.errored) throw new Refusal('上传中断')
      const fault = keyFaults[(error as NodeJS.ErrnoException).code ?? '']
      throw fault ? new Refusal(fault) : error
    } finally {
      await rm(part, { force: true })
    }
  }

  private keyOf(request: FastifyRequest, address: string) {
    const store = `${originOf(request)}/uploads/`
    return address.startsWith(store) ? address.slice(store.length) : ''
  }

  /** Whether somebody has stored a file at the address. */
  holds = (request: FastifyRequest, address: string) => this.senders.has(this.keyOf(request, address))

  /** Whether this user has stored the file at the address. */
  isFrom(request: FastifyRequest, address: string, { userType, id }: Sender) {
    const sender = this.senders.get(this.keyOf(request, address))
    return sender?.userType === userType && sender.id === id
  }

  close() {
    rmSync(this.home, { recursive: true, force: true })
  }
}
