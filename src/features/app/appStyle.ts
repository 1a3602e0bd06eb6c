import { ref } from 'vue'
import { apiaxios } from '@/common/request'
import { checkTemplateStyleTime, type PageStyle } from './greyMode'

/** The whole app is grey; once it is, it stays so for the rest of the run. */
export const grey = ref(false)

/** Turns the app grey if the operator has set that for now. */
export async function setstyle() {
  const reply = await apiaxios<{ list?: PageStyle[] }>({
    url: '/template_style/getTemplate_styleList',
    data: { page: 1, pageSize: 100 },
  })
  if (reply.ok && checkTemplateStyleTime(reply.data.list)) grey.value = true
}
