import { Chips } from '../../componentes/controles/Opciones.tsx';

interface MotivoEscrito {
  motivoId: string | null;
  /** Qué pasó, si es otro. */
  otro: string;
}

interface PropiedadesDeMotivo extends MotivoEscrito {
  /** Lo que se pregunta. */
  nombre: string;
  motivos: readonly { id: string; texto: string }[];
  poner: (cambios: Partial<MotivoEscrito>) => void;
}

/** Por qué se perdió, no cuadra o sale; si es otra cosa, se escribe. */
export const ElegirMotivo = ({ nombre, motivos, motivoId, otro, poner }: PropiedadesDeMotivo) => (
  <>
    <Chips
      pide
      nombre={nombre}
      opciones={motivos.map(({ id, texto }) => ({ id, titulo: texto }))}
      elegida={motivoId}
      alElegir={(id) => poner({ motivoId: id })}
    />
    {motivoId === 'otro' && (
      <QuePaso autoFocus nombre="Qué pasó" valor={otro} alEscribir={(texto) => poner({ otro: texto })} />
    )}
  </>
);

interface PropiedadesDeQuePaso {
  nombre: string;
  valor: string;
  alEscribir: (texto: string) => void;
  autoFocus?: boolean;
}

export const QuePaso = ({ nombre, valor, alEscribir, autoFocus }: PropiedadesDeQuePaso) => (
  <input
    // biome-ignore lint/a11y/noAutofocus: se acaba de elegir "Otro"
    autoFocus={autoFocus}
    className="input"
    maxLength={80}
    placeholder="¿Qué pasó?"
    aria-label={nombre}
    value={valor}
    onChange={({ target }) => alEscribir(target.value)}
  />
);
