// By name, so that the builds leave out the rest of the library
export { decompressSync } from 'fflate'
