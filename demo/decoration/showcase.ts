import { block } from './editor'

export const showcase = [block('page')]
