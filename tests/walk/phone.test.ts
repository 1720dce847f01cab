import { walkOnPhone } from './phone'

walkOnPhone()
