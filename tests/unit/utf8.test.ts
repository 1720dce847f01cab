/*
 * Compares the app's own UTF-8 coder with the platform's, and checks that it throws on malformed
 * input.
 */
import { expect, it } from 'vitest'
import { Utf8Decoder, Utf8Encoder } from '@/common/utils/utf8'

it('writes and reads UTF-8 as browsers do', () => {
  const text = 'a%41\r\n é 商城 😀\0'
  const bytes = new Utf8Encoder().encode(text)
  expect([...bytes]).toEqual([...new TextEncoder().encode(text)])
  expect(new Utf8Decoder().decode(bytes)).toBe(text)
  expect(new Utf8Decoder().decode(bytes.buffer)).toBe(text)
  expect(new Utf8Decoder().decode([0xC3, 0xA9])).toBe('é')
})

it('refuses half characters', () => {
  expect(() => new Utf8Encoder().encode('😀'.slice(0, 1))).toThrow()
  // In turn: a lead byte without its follower, an overlong zero, an encoded surrogate, and a byte
  // that UTF-8 never uses.
  for (const bytes of [[0xC3], [0xC0, 0x80], [0xED, 0xA0, 0x80], [0xFF]])
    expect(() => new Utf8Decoder().decode(bytes)).toThrow()
})
