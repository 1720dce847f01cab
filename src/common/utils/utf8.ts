/** Stand-ins for the browser's TextEncoder and TextDecoder, which phones lack. Both throw on malformed input. */
export class Utf8Encoder {
  encode(text: string) {
    const bytes = encodeURIComponent(text).match(/%..|./g) ?? []
    return Uint8Array.from(bytes, byte => byte.length > 1 ? Number.parseInt(byte.slice(1), 16) : byte.charCodeAt(0))
  }
}

export class Utf8Decoder {
  decode(bytes: ArrayBuffer | ArrayLike<number>) {
    return decodeURIComponent(Array.from(new Uint8Array(bytes), byte => `%${byte.toString(16).padStart(2, '0')}`).join(''))
  }
}
