import base from './zh_HK.json'

const more = import.meta.glob('./more/*.zh_HK.json', { eager: true, import: 'default' })

export default { ...base, ...Object.fromEntries(Object.entries(more).map(([path, texts]) => [path.split('/')[2].split('.')[0], texts])) }
