import type { PageUrl } from './page-url'
import titleKeys from 'virtual:page-titles'

/** Whether the app has a page, whatever the URL's query: a shared link can outlive the page that it names. */
export const hasPage = (url: string): url is PageUrl => url.slice(1).split('?')[0] in titleKeys
