/*
 * Fetches the project templates of two channels into one reactive record and writes the user's
 * choice straight into the form that the caller passes in. Both channels are requested as soon as
 * the function is called, and the shown list follows `form.templateChannel`. Changing the channel
 * or choosing another template also empties the form's processes, because they were picked for the
 * former template.
 */
import { computed, reactive, ref } from 'vue'
import { listOrgProjectTemplates, listUserProjectTemplates, type ProjectTemplate } from '@/common/api/teamworkProjects'
import { alike } from '@/common/utils/copy'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { withBusy } from '@/runtime'
import { ownTemplates, type ProjectForm, publicTemplates } from './projectForm'

/** Loads the templates for a project's processes: the templates of the organisation, and the user's own. */
export function useTemplates(form: ProjectForm) {
  const lists = reactive<Record<number, ProjectTemplate[]>>({ [publicTemplates]: [], [ownTemplates]: [] })
  const load = async (channel: number) =>
    void (lists[channel] = (await (channel === ownTemplates ? listUserProjectTemplates : listOrgProjectTemplates)()).data ?? [])
  // A failed request is dropped, and its list stays empty. Switching to that channel later
  // requests it again.
  for (const channel of [publicTemplates, ownTemplates]) load(channel).catch(() => undefined)

  const templates = computed(() => lists[form.templateChannel] ?? [])
  // Searches both channels, so the name is found whichever list is showing.
  const templateName = computed(
    () => [...lists[publicTemplates], ...lists[ownTemplates]].find(({ code }) => alike(code, form.templateCode))?.title,
  )

  const showTemplates = ref(false)
  const openTemplates = useLoadAndOpen(
    async () => {
      // With a template already chosen, nothing is requested here, even if the list is empty.
      if (!form.templateCode && !templates.value.length) await load(form.templateChannel)
    },
    () => (showTemplates.value = true),
  )

  /** Switches between the two kinds of templates. This clears the chosen template at once. */
  async function changeChannel(templateChannel: number) {
    if (templateChannel === form.templateChannel) return
    Object.assign(form, { templateChannel, templateCode: null, processList: [] })
    // `templates` already follows the new channel here, because the form was changed first.
    if (!templates.value.length) await withBusy('加载中...', () => load(templateChannel)).catch(() => undefined)
  }

  function chooseTemplate({ code }: ProjectTemplate) {
    // Choosing the same template again keeps the processes that the user has picked.
    if (!alike(code, form.templateCode)) Object.assign(form, { templateCode: code, processList: [] })
    showTemplates.value = false
  }

  return { templates, templateName, showTemplates, openTemplates, changeChannel, chooseTemplate }
}
