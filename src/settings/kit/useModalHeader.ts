import { useModalHeader as useHeader } from "@/common/navigation/useModalHeader";

export const useModalHeader = useHeader;
