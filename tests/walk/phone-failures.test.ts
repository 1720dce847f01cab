import { walkOnPhone } from './phone'

walkOnPhone('a refusal')
walkOnPhone('no response')
