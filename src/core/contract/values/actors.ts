export const ActorKindValues = ["user", "ops", "service", "runner", "system"] as const;
export const ModuleModeValues = ["fake", "real"] as const;
