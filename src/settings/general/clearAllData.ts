import type { ModuleManager } from '@/framework/modules/ModuleManager'

/** Deletes all that she has on this phone, and fails if anything may be left. */
export async function clearAllData(app: ModuleManager): Promise<void> {
  const { NotifyService: notify, MemberService: members } = app.services
  // Reminders lie outside the database and would go on telling of her cycle. A refusal there must not keep her rows.
  try {
    await notify.clearAll()
  } finally {
    await app.clearAllData(members.getUserId())
  }
}
