import { ChipDeOpcion } from '../../piezas/controles/Opciones.tsx';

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
    {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila */}
    <div className="opts" role="group" aria-label={nombre} data-pregunta="">
      {motivos.map(({ id, texto }) => (
        <ChipDeOpcion key={id} elegido={id === motivoId} onClick={() => poner({ motivoId: id })}>
          {texto}
        </ChipDeOpcion>
      ))}
    </div>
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
